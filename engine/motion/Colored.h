#pragma once

#include "engine/base/Color.h"

namespace engine {

/// What clips and code can colour without knowing what it is: a picture, a text, a group of widgets,
/// a renderer. Components take part by deriving from it.
class Colored {
public:
    virtual Color GetColor() const = 0;
    virtual void SetColor(const Color& color) = 0;

protected:
    ~Colored() = default;
};

} // namespace engine
