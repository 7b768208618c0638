#pragma once

namespace engine {

/// A component that computes its object's transform, as a rectangle of the interface does from its anchors and its
/// parent. It works in templates too.
class Placer {
public:
    /// Updates the object's local transform, and those of the ancestors that it depends on. Called whenever the
    /// transform of this object, or of a descendant without a Placer, is read.
    virtual void UpdatePlace() = 0;
    /// Called after other code has set the local position, which the placer must keep from now on.
    virtual void KeepPosition() {}

protected:
    ~Placer() = default;
};

} // namespace engine
