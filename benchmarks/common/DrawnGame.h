#pragma once

#include "benchmarks/common/Limits.h"
#include "benchmarks/common/PlayedGame.h"
#include "engine/base/Clock.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <chrono>

// For benchmarks: the real game, drawn off-screen at 1280 x 720, with every frame timed by itself.

namespace game {

struct FrameTimes {
    std::vector<double> milliseconds;
    int mostCalls = 0;

    void Add(double frame, int calls) {
        milliseconds.insert(std::ranges::upper_bound(milliseconds, frame), frame);
        mostCalls = std::max(mostCalls, calls);
    }
    double Percentile(int percent) const { return milliseconds[(milliseconds.size() - 1) * percent / 100]; }

    /// States the limits that hold for every drawn scene.
    void ReportDrawn(benchmark::State& state) const {
        if (mostCalls == 0) return state.SkipWithError("nothing was drawn");
        AtMost(state, 10, Percentile(50), "ms in the median frame");
        AtMost(state, 20, Percentile(99), "ms in 99 of 100 frames");
        AtMost(state, 30, mostCalls, "draw calls");
    }
};

/// Draws every frame that the world runs while it is on, and takes the time from the end of the last one.
class DrawEachFrame final : public System {
public:
    void Begin(Display& display) {
        display_ = &display;
        display.paused = false;
        times_ = {};
        lastEnd_ = std::chrono::steady_clock::now();
    }
    FrameTimes End() {
        std::exchange(display_, nullptr)->paused = true;
        return std::move(times_);
    }

    void Draw(World&) override {
        if (!display_) return;
        display_->Show();
        glFinish();
        const auto end = std::chrono::steady_clock::now();
        times_.Add(std::chrono::duration<double, std::milli>(end - lastEnd_).count(), display_->LastCounts().calls);
        lastEnd_ = end;
    }

private:
    Display* display_ = nullptr;
    FrameTimes times_;
    std::chrono::steady_clock::time_point lastEnd_;
};

class DrawnGame {
public:
    explicit DrawnGame(std::string_view firstSteps) {
        Clock::Hold(Clock::UnixTime());
        display_.paused = true;
        game_.emplace(firstSteps);
    }

    /// Whether Frame draws.
    bool drawn = true;

    /// Plays the steps without drawing.
    void Play(std::string_view script) { game_->Play(script); }
    /// Draws and times each frame of the steps.
    FrameTimes PlayDrawn(std::string_view script) {
        auto& drawing = game_->world.Get<DrawEachFrame>();
        drawing.Begin(display_);
        game_->Play(script);
        return drawing.End();
    }

    /// Runs one frame until its last pixel is drawn, and returns how many milliseconds that took.
    double Frame() {
        display_.paused = !drawn;
        const auto start = std::chrono::steady_clock::now();
        const auto elapsed = [start] {
            return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        };
        Shell::Frame(game_->world);
        if (drawn) display_.Show();
        untilCallsMade_ = elapsed();
        if (drawn) glFinish();
        display_.paused = true;
        return elapsed();
    }

    /// Returns the milliseconds of the last frame until its draw calls were made.
    double UntilCallsMade() const { return untilCallsMade_; }

    FrameTimes Frames(int count) {
        FrameTimes times;
        for (int i = 0; i < count; ++i) {
            const double frame = Frame();
            times.Add(frame, DrawCalls());
        }
        return times;
    }

    World& GetWorld() { return game_->world; }
    int DrawCalls() const { return display_.LastCounts().calls; }
    int Vertices() const { return display_.LastCounts().vertices; }

private:
    Shell shell_{{.title = "bench", .offscreen = true}};
    Display& display_ = shell_.GetDisplay();
    std::optional<PlayedGame> game_;
    double untilCallsMade_ = 0;
};

} // namespace game
