#pragma once

#include "engine/scene/Component.h"

#include <vector>

// Dispatches the callbacks of a world's components, in order of their creation and only to those that override them.
// Removed components stay in these lists until Forget.

namespace engine {

class Callbacks {
public:
    /// Notifies the components of a tree that has just become active or inactive in the hierarchy.
    void Activate(Object& top);
    void Deactivate(Object& top);
    /// Registers a component that was added to an active object.
    void Add(Component& component);
    /// Calls OnHidden and OnDestroyed. After that the tree can neither be activated nor re-parented.
    void Remove(Object& top);
    /// Drops what was removed; call it before the components are deleted.
    void Forget();

    void WaitForStart(Component& component);
    void RunStarts();
    void RunSteps(float seconds);
    void RunFrames(float seconds);
    void RunLateFrames(float seconds);
    void TellFocusLost();
    void TellQuit();

private:
    using List = std::vector<Component*>;

    void SetActive(Object& object, bool active);
    void SetRemoved(Object& object);
    void Create(Component& component);
    void Show(Component& component);
    void Hide(Component& component);

    /// The pending notifications of the running calls of Activate, Deactivate and Remove. Those calls nest: each
    /// appends its own entries and removes them when it is done.
    List toTell_;
    List toStart_;
    List steps_;
    List frames_;
    List lateFrames_;
    List focusOrQuit_;
    unsigned created_ = 0;
    bool starting_ = false;
};

} // namespace engine
