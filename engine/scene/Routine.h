#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <utility>

// A routine is a coroutine that pauses and resumes in later frames:
//
//     Routine UIWheel::Turn() {
//         co_await Seconds(0.3f);
//         co_await Until([this] { return answer_.Ready(); });
//         co_await ShowAward();          // another routine; if that fails, this one never resumes
//         co_await request;              // or anything else with a Ready(), such as a scene change
//     }
//     ...
//     StartRoutine(Turn());
//
// It belongs to the component that starts it and ends silently when that component's object is hidden or destroyed.
// Seconds are game time. Take arguments by value: references dangle after the first pause. Every pause but EndOfFrame
// resumes in a later frame.

namespace engine {

struct NextFrame {};
struct EndOfFrame {};
struct Seconds {
    float seconds;
    explicit Seconds(float value) : seconds(value) {}
};
/// Waits for a condition, which is tested once a frame.
struct Until {
    std::function<bool()> condition;
    explicit Until(std::function<bool()> test) : condition(std::move(test)) {}
};

class Component;

class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    explicit Routine(Handle handle) : handle_(handle) {}
    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine() {
        if (handle_) handle_.destroy();
    }

    /// Runs the routine up to its first pause without scheduling it, so it never resumes.
    void RunToFirstPause();

private:
    friend class Routines;

    struct Pause;
    struct PauseHere;
    struct RunInner;
    struct Finish;
    struct Course;

    Handle handle_;
};

/// What a routine waits for.
struct Routine::Pause {
    enum Kind { Frame, FrameEnd, Time, Condition } kind;
    float seconds = 0;
    std::function<bool()> condition = nullptr;
};

/// The state that a routine shares with the nested ones that it awaits. Only the innermost runs or pauses.
struct Routine::Course {
    Handle innermost;
    const Pause* pause = nullptr;
    const Component* owner = nullptr;
    double wakeTime = 0;
    unsigned pausedIn = 0;
    bool running = false;
    /// True once it has finished, been stopped or thrown.
    bool over = false;
};

struct Routine::PauseHere {
    Pause pause;

    bool await_ready() const noexcept { return false; }
    void await_suspend(Handle here) noexcept;
    void await_resume() const noexcept {}
};

struct Routine::RunInner {
    Routine inner;

    bool await_ready() const noexcept { return false; }
    Handle await_suspend(Handle outer) noexcept;
    void await_resume() const noexcept {}
};

struct Routine::Finish {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle finished) noexcept;
    void await_resume() const noexcept {}
};

struct Routine::promise_type {
    /// Points to `own` in a routine that a component started, and to the outer routine's course in a nested one.
    Course* course = &own;
    Course own;
    Handle outer;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    Finish final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    PauseHere await_transform(NextFrame) { return {{Pause::Frame}}; }
    PauseHere await_transform(EndOfFrame) { return {{Pause::FrameEnd}}; }
    PauseHere await_transform(Seconds time) { return {{Pause::Time, time.seconds}}; }
    PauseHere await_transform(Until until) { return {{Pause::Condition, 0, std::move(until.condition)}}; }
    RunInner await_transform(Routine inner) { return {std::move(inner)}; }
    template <class T> PauseHere await_transform(T& work) requires requires { work.Ready(); }
    {
        return {{Pause::Condition, 0, [&work] { return work.Ready(); }}};
    }
    template <class T> PauseHere await_transform(std::shared_ptr<T> work) {
        return {{Pause::Condition, 0, [work = std::move(work)] { return work->Ready(); }}};
    }
};

} // namespace engine
