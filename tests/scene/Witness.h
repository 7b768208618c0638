#pragma once

#include "engine/base/Log.h"
#include "engine/scene/World.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

/// A frame at the game's usual rate.
constexpr float oneFrame = 0.02f;

/// Records its callbacks as "object: callback".
class Witness : public Component {
public:
    static std::vector<std::string> Calls() { return std::exchange(calls, {}); }

    /// `then` runs in the callback named by `when`, after that is recorded.
    std::string when;
    std::function<void()> then;

    void OnCreated() override { Note("created"); }
    void OnShown() override { Note("shown"); }
    void OnStarted() override { Note("started"); }
    void OnStep(float) override { Note("step"); }
    void OnFrame(float) override { Note("frame"); }
    void OnLateFrame(float) override { Note("late"); }
    void OnHidden() override { Note("hidden"); }
    void OnDestroyed() override { Note("destroyed"); }
    void OnFocusLost() override { Note("focus lost"); }
    void OnQuit() override { Note("quit"); }

    FIELDS(Witness)

private:
    static inline std::vector<std::string> calls;

    void Note(const std::string& call) {
        calls.push_back(Owner()->name + ": " + call);
        if (call == when) then();
    }
};
