#pragma once

#include "engine/graphics/DrawList.h"

#include <string>

// The three shader programs: the plain one draws nearly everything, the solid one draws colours without a texture, and
// the waving one blends a scrolling texture into figures.

namespace engine {

class Shaders {
public:
    Shaders();
    ~Shaders();
    Shaders(const Shaders&) = delete;
    Shaders& operator=(const Shaders&) = delete;

    /// Returns the driver's error message, or an empty text if all programs work.
    const std::string& Problem() const { return problem_; }

    void UsePlain() const;
    void UseSolid() const;
    void UseWaving(const Waving& waving, float screenHeight) const;

private:
    std::string problem_;
    unsigned plain_;
    unsigned solid_;
    unsigned waving_;
    int place_;
    int repeat_;
    int shift_;
    int color_;
    int blend_;
};

} // namespace engine
