#pragma once

#include "engine/scene/Routine.h"

#include <vector>

namespace engine {

/// The routines of a world, in order of their start.
class Routines {
public:
    void Start(Routine routine, const Component& owner);
    /// A routine that stops itself still runs to its next pause.
    void Stop(const Component& owner);

    void BeginFrame();
    /// Resumes the routines that are due, except those that wait for the end of the frame.
    void RunDue();
    void RunEndOfFrame();
    /// Frees the routines that have ended.
    void Forget();
    void Clear() { routines_.clear(); }

private:
    using Course = Routine::Course;

    void Run(bool endOfFrame);
    bool Due(const Course& course) const;
    void Resume(Course& course);

    std::vector<Routine> routines_;
    /// Counts two turns a frame: RunDue, and the end of the frame.
    unsigned turn_ = 0;
};

} // namespace engine
