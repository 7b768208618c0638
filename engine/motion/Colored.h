#pragma once

#include "engine/base/Color.h"

namespace engine {

/// The interface of components whose colour clips and code can set: images, texts, canvas groups, renderers.
class Colored {
public:
    virtual Color GetColor() const = 0;
    virtual void SetColor(const Color& color) = 0;

protected:
    ~Colored() = default;
};

} // namespace engine
