/*
 * Keeps all running tweens in one list and moves each through its steps. The calls that build a
 * tween only append steps; nothing is read or written until AdvanceAll reaches it. A step notes
 * its starting values when it begins, writes eased values while it lasts, and writes its exact
 * target at the end, before its callback runs. Time left over goes to the next step, so a chain
 * doesn't lag behind the frames. A tween leaves the list when its steps are done or its owner, or
 * an object that the current step needs, is gone.
 */
#include "engine/motion/Tween.h"

#include "engine/base/Random.h"
#include "engine/motion/Motion.h"

#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <memory>

namespace engine {

namespace {

std::vector<std::unique_ptr<Tween>>& Tweens() {
    static std::vector<std::unique_ptr<Tween>> all;
    return all;
}

bool Gone(const Tracked* tracked) {
    return !tracked || tracked->Destroyed();
}

/// Quadratic ease-out.
float Eased(float progress) {
    // Fast at first, then slowing down: halfway through the time, 0.75 of the way is done.
    return progress * (2 - progress);
}

} // namespace

Tween& Tween::For(Component& owner) {
    return Make(owner, owner.GetWorld());
}

Tween& Tween::For(Object& owner) {
    return Make(owner, owner.GetWorld());
}

Tween& Tween::Make(Tracked& owner, World* world) {
    if (world) world->Get<Motion>();
    // Each tween has its own allocation, so the returned reference, and the address of its shake
    // offset that steps store, survive growth of the list.
    Tweens().push_back(std::unique_ptr<Tween>(new Tween(owner)));
    return *Tweens().back();
}

Tween& Tween::To(float& value, float target, float seconds) {
    steps_.push_back({.seconds = seconds, .numbers = &value, .count = 1, .target = {target}});
    return *this;
}

Tween& Tween::To(glm::vec3& value, const glm::vec3& target, float seconds) {
    steps_.push_back({.seconds = seconds, .numbers = &value.x, .count = 3, .target = {target.x, target.y, target.z}});
    return *this;
}

Tween& Tween::ToX(Object& object, float target, float seconds) {
    steps_.push_back({.seconds = seconds, .movesObject = true, .object = &object, .target = {target}});
    return *this;
}

Tween& Tween::ShakePosition(Object& object, const ShakeSettings& settings) {
    // At least two swings, one out and one back. 10 a second for 0.1 seconds would give 1, which
    // becomes 2.
    const int swings = std::max(2, int(float(settings.vibrato) * settings.duration));
    const auto stray = [&] { return Random::Float(-settings.randomness, settings.randomness); };
    float heading = Random::Float(0, 360);
    for (int swing = 1; swing <= swings; ++swing) {
        // Turns about halfway round each time, so that successive swings go to roughly opposite
        // sides.
        heading += 180 + stray();
        const float turn = glm::radians(heading), tilt = glm::radians(stray());
        // The direction has length 1, so no axis strays further than its strength.
        const glm::vec3 direction(std::cos(turn) * std::cos(tilt), std::sin(turn), std::cos(turn) * std::sin(tilt));
        // With 10 swings the reach goes 1, 0.9, 0.8 and so on down to 0.2 for the ninth; the tenth
        // returns to no offset.
        const float reach = settings.fadeOut ? 1 - float(swing - 1) / float(swings) : 1;
        const glm::vec3 offset = swing < swings ? direction * settings.strength * reach : glm::vec3(0);
        To(shakeOffset_, offset, settings.duration / float(swings));
        steps_.back().shakesObject = true;
        steps_.back().snaps = settings.snapping;
        steps_.back().object = &object;
    }
    return *this;
}

Tween& Tween::Hold(float seconds) {
    steps_.push_back({.seconds = seconds});
    return *this;
}

Tween& Tween::Then(std::function<void()> callback) {
    steps_.push_back({.callback = std::move(callback)});
    return *this;
}

void Tween::AdvanceAll(float seconds) {
    // Tweens that callbacks create start in the next frame.
    const std::size_t count = Tweens().size();
    // Goes by index, since callbacks may add tweens and make the list reallocate.
    for (std::size_t i = 0; i < count; ++i) Tweens()[i]->Advance(seconds);
    // A tween without steps counts as finished, so its steps must be added before this runs, and
    // the reference from For not used after the tween is done.
    std::erase_if(Tweens(), [](const auto& tween) { return !tween->Lives(); });
}

void Tween::Advance(float seconds) {
    time_ += seconds;
    while (Lives()) {
        if (!begun_) BeginStep();
        const Step& step = steps_[current_];
        // A step of 0 seconds never gets past this test, so nothing is divided by 0 and its
        // callback runs in the same frame.
        if (time_ < step.seconds) return Write(Eased(time_ / step.seconds));
        Write(1);
        // Carries the rest over: 0.25 seconds into a step of 0.1, the next one begins with 0.15
        // already passed.
        time_ -= step.seconds;
        ++current_;
        begun_ = false;
        if (step.callback) Guarded(step.callback);
    }
}

bool Tween::Lives() const {
    // Must come first, as there is no current step to look at once all are done.
    if (current_ == steps_.size() || Gone(owner_)) return false;
    const Step& step = steps_[current_];
    return !(step.movesObject || step.shakesObject) || !Gone(step.object);
}

void Tween::BeginStep() {
    const Step& step = steps_[current_];
    // Read only now, so a step starts from where the previous one, or other code, left the value.
    for (int i = 0; i < step.count; ++i) start_[i] = step.numbers[i];
    if (step.movesObject) start_[0] = step.object->Place().Position().x;
    begun_ = true;
}

void Tween::Write(float progress) {
    const Step& step = steps_[current_];
    const auto value = [&](int i) {
        // The target is returned as it is at the end, so that rounding can't leave the value
        // slightly off.
        return progress == 1 ? step.target[i] : start_[i] + (step.target[i] - start_[i]) * progress;
    };
    for (int i = 0; i < step.count; ++i) step.numbers[i] = value(i);
    if (step.shakesObject) ApplyShakeOffset(step);
    if (!step.movesObject) return;
    // The position is read afresh, so that changes others make to y and z are kept.
    glm::vec3 position = step.object->Place().Position();
    position.x = value(0);
    step.object->Place().SetPosition(position);
}

void Tween::ApplyShakeOffset(const Step& step) {
    const glm::vec3 offset = step.snaps ? glm::round(shakeOffset_) : shakeOffset_;
    Transform& place = step.object->Place();
    // Replaces only this tween's own share of the position, so movement and other shakes remain.
    // With 3 applied and 5 due, the object moves by 2.
    place.SetLocalPosition(place.LocalPosition() - appliedShakeOffset_ + offset);
    appliedShakeOffset_ = offset;
}

} // namespace engine
