/*
 * Plays one animation at a time on a pose and raises events as its time passes. Set makes a new
 * entry, applies the first pose and raises the start. Advance then moves the time and the pose
 * first, and only afterwards reports the stretch just passed, loop by loop. Listeners may call
 * back into the track, so the entry doubles as a token: once it is no longer the current one,
 * reporting stops.
 */
#include "engine/motion/RigTrack.h"

#include "engine/base/Log.h"
#include "engine/scene/Guarded.h"

#include <algorithm>

namespace engine {

namespace {

// Has no bones or slots, so applying it changes nothing. It is static because the track keeps a
// bare pointer to it.
const RigAnimation& MissingAnimation() {
    static const RigAnimation nothing = [] {
        RigAnimation made;
        made.length = 0.1f;
        return made;
    }();
    return nothing;
}

void ReportMissing(const std::string& name) {
    Log::Once("rig animation " + name, LogLevel::Warning,
              "There is no rig animation \"" + name + "\"; an empty one plays instead.");
}

} // namespace

RigTrack::RigTrack(RigPose& pose, const Tracked* figure) : pose_(pose), figure_(figure) {}

void RigTrack::Set(std::string name, bool loop) {
    const RigAnimation* animation = pose_.GetRig() ? pose_.GetRig()->FindAnimation(name) : nullptr;
    if (!animation) ReportMissing(name);
    Clear();
    animation_ = animation ? animation : &MissingAnimation();
    // The local pointer keeps the entry alive while its listeners run, even if one of them
    // replaces or clears the animation.
    const auto entry = std::make_shared<const Entry>(Entry{std::move(name), loop});
    entry_ = entry;
    time_ = 0;
    finished_ = false;
    pose_.Apply(*animation_, 0);
    Guarded([&] { started.Raise(*entry); });
}

void RigTrack::Clear() {
    // The entry is taken out before the event is raised, so listeners already see that nothing is
    // current.
    const auto entry = std::exchange(entry_, nullptr);
    if (entry) Guarded([&] { ended.Raise(*entry); });
}

void RigTrack::Advance(float seconds) {
    const float step = seconds * timeScale;
    // A time scale of 0 pauses the track, and a finished run isn't reported as completed again.
    if (!entry_ || finished_ || step <= 0) return;

    const auto entry = entry_;
    const float length = animation_->length;
    float from = time_;
    float to = time_ + step;
    // Moving first means that a listener that calls Set isn't overrun: its animation starts at 0
    // and doesn't get the rest of this step.
    MoveOn(step);
    // For a loop of 2 seconds at 1.5 and a step of 1, `to` is 2.5: the events from 1.5 to 2 are
    // told, then the completion, then those from 0 to 0.5.
    while (to >= length) {
        if (!TellEvents(entry, from, length)) return;
        Guarded([&] { completed.Raise(*entry); });
        // Without the test of the length, a loop of length 0 would never leave this while, as `to`
        // wouldn't shrink.
        if (!entry->loop || length <= 0) return;
        from = 0;
        to -= length;
        if (to <= 0) return;
    }
    TellEvents(entry, from, to);
}

/// Advances the time by `step` seconds and applies the pose.
void RigTrack::MoveOn(float step) {
    const float length = animation_->length;
    time_ += step;
    if (!entry_->loop) {
        finished_ = time_ >= length;
        time_ = std::min(time_, length);
    } else if (length > 0) {
        while (time_ >= length) time_ -= length;
    } else {
        time_ = 0;
    }
    pose_.Apply(*animation_, time_);
}

/// Raises the events between two times. Returns false as soon as a listener has replaced the animation.
bool RigTrack::TellEvents(const std::shared_ptr<const Entry>& entry, float from, float to) {
    // Listeners may replace the animation, but this list belongs to the shared rig and stays valid.
    const std::vector<RigEvent>& events = animation_->events;
    for (const RigEvent& event : events) {
        if (!Passed(event.time, from, to)) continue;
        if (!IsCurrent(entry)) return false;
        Guarded([&] { reached.Raise(*entry, event); });
    }
    return IsCurrent(entry);
}

// Compares pointers rather than names, so restarting the same animation also counts as replacing
// it.
bool RigTrack::IsCurrent(const std::shared_ptr<const Entry>& entry) const {
    return entry_ == entry && !(figure_ && figure_->Destroyed());
}

} // namespace engine
