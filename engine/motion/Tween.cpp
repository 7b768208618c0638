#include "engine/motion/Tween.h"

#include "engine/motion/Motion.h"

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

/// Fast at first, slower toward the end.
float Eased(float progress) {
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

Tween& Tween::Hold(float seconds) {
    steps_.push_back({.seconds = seconds});
    return *this;
}

Tween& Tween::Then(std::function<void()> callback) {
    steps_.push_back({.callback = std::move(callback)});
    return *this;
}

void Tween::AdvanceAll(float seconds) {
    // Callbacks may make further tweens: these wait for the next frame.
    const std::size_t count = Tweens().size();
    for (std::size_t i = 0; i < count; ++i) Tweens()[i]->Advance(seconds);
    std::erase_if(Tweens(), [](const auto& tween) { return !tween->Lives(); });
}

void Tween::Advance(float seconds) {
    time_ += seconds;
    while (Lives()) {
        if (!begun_) BeginStep();
        const Step& step = steps_[current_];
        if (time_ < step.seconds) return Write(Eased(time_ / step.seconds));
        Write(1);
        time_ -= step.seconds;
        ++current_;
        begun_ = false;
        if (step.callback) Guarded(step.callback);
    }
}

bool Tween::Lives() const {
    if (current_ == steps_.size() || Gone(owner_)) return false;
    const Step& step = steps_[current_];
    return !step.movesObject || !Gone(step.object);
}

void Tween::BeginStep() {
    const Step& step = steps_[current_];
    for (int i = 0; i < step.count; ++i) start_[i] = step.numbers[i];
    if (step.movesObject) start_[0] = step.object->Place().Position().x;
    begun_ = true;
}

void Tween::Write(float progress) {
    const Step& step = steps_[current_];
    const auto value = [&](int i) {
        return progress == 1 ? step.target[i] : start_[i] + (step.target[i] - start_[i]) * progress;
    };
    for (int i = 0; i < step.count; ++i) step.numbers[i] = value(i);
    if (!step.movesObject) return;
    glm::vec3 position = step.object->Place().Position();
    position.x = value(0);
    step.object->Place().SetPosition(position);
}

} // namespace engine
