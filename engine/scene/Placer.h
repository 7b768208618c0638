#pragma once

namespace engine {

/// Computes the place of its object: a rectangle of the interface, from its anchors and its parent.
/// A component that is a Placer places the object that it is added to, in templates too.
class Placer {
public:
    /// Brings the local place of the object up to date, and the places of those above it that it
    /// follows from. Called whenever a place is read here or in what lies below without a Placer.
    virtual void UpdatePlace() = 0;
    /// Somebody else has set the local position: from now on the object has to stay there.
    virtual void KeepPosition() {}

protected:
    ~Placer() = default;
};

} // namespace engine
