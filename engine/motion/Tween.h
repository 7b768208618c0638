#pragma once

#include "engine/base/Ref.h"

#include <glm/vec3.hpp>

#include <array>
#include <functional>
#include <vector>

// A tween changes numbers, vectors and positions little by little, one step after the other:
//
//     Tween::For(*this).To(blend, 0.3f, 0.1f).Hold(0.4f).To(blend, 1, 0.2f).Then([this] { ... });
//
// A tween belongs to a component or an object. It keeps running while its owner is hidden, and is dropped with it,
// callback included. The animated values must live as long as the owner. Several tweens may run on one value; the
// newest writes last.

namespace engine {

class Component;
class Object;
class World;

struct ShakeSettings {
    float duration = 1;
    /// The largest distance from the resting place, for each axis.
    glm::vec3 strength{1};
    /// Swings a second.
    int vibrato = 10;
    /// How many degrees a swing may stray from going straight back.
    float randomness = 90;
    /// Whether the distance is rounded to whole units.
    bool snapping = false;
    /// Whether the swings get smaller toward the end.
    bool fadeOut = true;
};

class Tween {
public:
    static Tween& For(Component& owner);
    static Tween& For(Object& owner);

    /// Each step starts from the value that it finds, and eases out.
    Tween& To(float& value, float target, float seconds);
    Tween& To(glm::vec3& value, const glm::vec3& target, float seconds);
    /// Moves an object along x in the world. If it is destroyed, the tween is dropped.
    Tween& ToX(Object& object, float target, float seconds);
    /// Swings an object about its local position, and ends there. Shakes that overlap add up.
    Tween& ShakePosition(Object& object, const ShakeSettings& settings);
    Tween& Hold(float seconds);
    /// Adds a callback that runs after the previous step, even if that had nothing to change.
    Tween& Then(std::function<void()> callback);

    /// Advances all tweens in order of creation. The world calls it once a frame.
    static void AdvanceAll(float seconds);

private:
    struct Step {
        float seconds = 0;
        /// What the step animates: an array of floats, the x of an object, or nothing.
        float* numbers = nullptr;
        int count = 0;
        bool movesObject = false;
        /// The numbers are `shakeOffset_`, which is added to the object's local position.
        bool shakesObject = false;
        bool snaps = false;
        Ref<Object> object;
        std::array<float, 3> target{};
        std::function<void()> callback;
    };

    explicit Tween(Tracked& owner) : owner_(&owner) {}

    static Tween& Make(Tracked& owner, World* world);

    void Advance(float seconds);
    /// Returns whether the tween is unfinished, and its owner and this step's object still exist.
    bool Lives() const;
    void BeginStep();
    void Write(float progress);
    void ApplyShakeOffset(const Step& step);

    Ref<Tracked> owner_;
    std::vector<Step> steps_;
    std::size_t current_ = 0;
    bool begun_ = false;
    float time_ = 0;
    std::array<float, 3> start_{};
    glm::vec3 shakeOffset_{0};
    glm::vec3 appliedShakeOffset_{0};
};

} // namespace engine
