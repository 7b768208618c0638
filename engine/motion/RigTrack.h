#pragma once

#include "engine/base/Event.h"
#include "engine/motion/RigPose.h"

#include <memory>
#include <string>

// The track plays one animation at a time on a figure, and tells when it starts, when it reaches an
// event, and when it has run through. Battles advance on what it tells:
//   - that an animation starts is told inside Set, with the figure already in its first pose;
//   - the rest is told in order of time and skips nothing, however long a frame is; but once a
//     listener has set another animation, nothing more is told of the old one.
// Listeners may set and clear animations and destroy the figure.

namespace engine {

class RigTrack {
public:
    struct Entry {
        /// The name that was requested, even if it is an alias or missing.
        std::string name;
        bool loop;
    };

    /// The track raises no more events once `figure` is destroyed.
    explicit RigTrack(RigPose& pose, const Tracked* figure = nullptr);

    float timeScale = 1;

    Event<const Entry&> started;
    /// Raised at the end of a single run, and of every loop.
    Event<const Entry&> completed;
    /// Raised when an animation is replaced or cleared.
    Event<const Entry&> ended;
    Event<const Entry&, const RigEvent&> reached;

    /// Starts an animation, or restarts the current one. A missing animation is logged and played as a short one
    /// without movement, so that code that waits for its end doesn't hang.
    void Set(std::string name, bool loop);
    /// Stops the animation. The figure keeps its pose.
    void Clear();
    /// Returns the current animation, or null after Clear. A finished one stays current, in its last pose.
    const Entry* Current() const { return entry_.get(); }

    void Advance(float seconds);

private:
    void MoveOn(float seconds);
    bool TellEvents(const std::shared_ptr<const Entry>& entry, float from, float to);
    bool IsCurrent(const std::shared_ptr<const Entry>& entry) const;

    RigPose& pose_;
    const Tracked* figure_;
    std::shared_ptr<const Entry> entry_;
    const RigAnimation* animation_ = nullptr;
    float time_ = 0;
    bool finished_ = false;
};

} // namespace engine
