#pragma once

#include <coroutine>
#include <functional>
#include <memory>

// A routine is an operation that pauses and goes on in later frames:
//
//     Routine UIWheel::Turn() {
//         co_await Seconds(0.3f);
//         co_await Until([this] { return answer_.Ready(); });
//         co_await ShowAward();          // another routine; if that fails, this one never resumes
//     }
//     ...
//     StartRoutine(Turn());
//
// It belongs to the component that starts it and ends silently with it. Seconds are game time.

namespace engine {

class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    explicit Routine(Handle handle) : handle_(handle) {}
    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept;
    ~Routine();

private:
    friend class Routines;

    Handle handle_;
};

struct NextFrame {};
struct EndOfFrame {};
struct Seconds {
    float seconds;
    explicit Seconds(float value) : seconds(value) {}
};
/// Tested once a frame.
struct Until {
    std::function<bool()> condition;
    explicit Until(std::function<bool()> test) : condition(std::move(test)) {}
};

} // namespace engine
