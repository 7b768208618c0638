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
    /// Goes on with what is due, but for routines that wait for the end of the frame.
    void RunDue();
    void RunEndOfFrame();
    /// Frees what is over.
    void Forget();
    void Clear() { routines_.clear(); }

private:
    using Course = Routine::Course;

    void Run(bool endOfFrame);
    bool Due(const Course& course) const;
    void Resume(Course& course);

    std::vector<Routine> routines_;
    /// Two turns a frame: until its end, and at its end.
    unsigned turn_ = 0;
};

} // namespace engine
