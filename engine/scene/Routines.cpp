/*
 * Runs coroutines in slices across frames. A co_await notes the innermost coroutine and its pause
 * in the course that nested routines share, and the scheduler resumes that coroutine when the
 * pause is over. A routine that ends, throws or is stopped is first marked as over and freed later
 * by Forget. turn_ keeps a new pause from ending in the turn in which it began.
 */
#include "engine/scene/Routines.h"

#include "engine/base/Clock.h"
#include "engine/scene/Component.h"

namespace engine {

/// Sums of frame times are inexact, so a wait with less than this many seconds left counts as over.
static constexpr double kTimeTolerance = 1e-4;

// Inside a routine

void Routine::PauseHere::await_suspend(Handle here) noexcept {
    Course& course = *here.promise().course;
    course.innermost = here;
    // The pause is part of the suspended coroutine's frame, so the pointer stays valid until the
    // coroutine resumes.
    course.pause = &pause;
}

Routine::Handle Routine::RunInner::await_suspend(Handle outer) noexcept {
    promise_type& promise = inner.handle_.promise();
    promise.course = outer.promise().course;
    promise.outer = outer;
    return inner.handle_;
}

std::coroutine_handle<> Routine::Finish::await_suspend(Handle finished) noexcept {
    const promise_type& promise = finished.promise();
    if (!promise.outer) promise.course->over = true;
    // After a stop or an error the outer routine must not go on, so control returns to Resume.
    if (promise.course->over) return std::noop_coroutine();
    return promise.outer;
}

void Routine::promise_type::unhandled_exception() {
    LogEscapedError();
    course->over = true;
}

void Routine::RunToFirstPause() {
    handle_.resume();
}

// The scheduler

void Routines::Start(Routine routine, const Component& owner) {
    Course& course = *routine.handle_.promise().course;
    course.innermost = routine.handle_;
    course.owner = &owner;
    // The course lives in the coroutine's frame, so the reference survives this move and later
    // growth of the list.
    routines_.push_back(std::move(routine));
    Resume(course);
}

void Routines::Stop(const Component& owner) {
    for (const Routine& routine : routines_) {
        Course& course = *routine.handle_.promise().course;
        if (course.owner == &owner) course.over = true;
    }
}

void Routines::BeginFrame() {
    ++turn_;
}

void Routines::RunDue() {
    Run(false);
}

void Routines::RunEndOfFrame() {
    ++turn_;
    Run(true);
}

void Routines::Run(bool endOfFrame) {
    // Routines that start meanwhile have already run to their first pause, and resume in a later turn.
    const std::size_t count = routines_.size();
    for (std::size_t i = 0; i < count; ++i) {
        Course& course = *routines_[i].handle_.promise().course;
        // If a routine resumed by RunDue in turn 7 pauses for EndOfFrame, pausedIn is 7 and it
        // resumes in turn 8, in the same frame.
        if (course.over || course.pausedIn == turn_ || course.owner->Destroyed()) continue;
        if ((course.pause->kind == Routine::Pause::FrameEnd) != endOfFrame) continue;
        bool due = false;
        if (!Guarded([&] { due = Due(course); })) course.over = true;
        if (due && !course.over) Resume(course);
    }
    Forget();
}

bool Routines::Due(const Course& course) const {
    switch (course.pause->kind) {
    case Routine::Pause::Time:
        return Clock::GameTime() + kTimeTolerance >= course.wakeTime;
    case Routine::Pause::Condition:
        return course.pause->condition();
    default:
        return true;
    }
}

void Routines::Resume(Course& course) {
    course.running = true;
    course.innermost.resume();
    course.running = false;
    if (course.over) return;
    course.pausedIn = turn_;
    if (course.pause->kind == Routine::Pause::Time) course.wakeTime = Clock::GameTime() + course.pause->seconds;
}

void Routines::Forget() {
    std::erase_if(routines_, [](const Routine& routine) {
        const Course& course = *routine.handle_.promise().course;
        // A coroutine can't be destroyed while it runs, so one that stops itself stays until a
        // later call.
        return course.over && !course.running;
    });
}

} // namespace engine
