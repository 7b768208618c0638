#pragma once

#include "engine/graphics/DrawList.h"

#include <string>

// The two programs that run on the graphics processor: one draws everything, the other also mixes a
// moving picture into figures.

namespace engine {

class Shaders {
public:
    Shaders();
    ~Shaders();
    Shaders(const Shaders&) = delete;
    Shaders& operator=(const Shaders&) = delete;

    /// What the graphics driver says against them; empty when they work.
    const std::string& Problem() const { return problem_; }

    void UsePlain() const;
    void UseWaving(const Waving& waving, float screenHeight) const;

private:
    std::string problem_;
    unsigned plain_;
    unsigned waving_;
    int place_;
    int repeat_;
    int shift_;
    int color_;
    int blend_;
};

} // namespace engine
