#pragma once

#include "engine/scene/Component.h"

#include <vector>

// Calls the components of a world, in order of their creation and only those that have the callback.
// Removed components stay in these lists until Forget.

namespace engine {

class Callbacks {
public:
    /// The object has just become active or inactive in the hierarchy: tells everything below it.
    void Activate(Object& top);
    void Deactivate(Object& top);
    /// A component was added to an active object.
    void Add(Component& component);
    /// Tells OnHidden and OnDestroyed. From here on the tree is neither shown nor changed.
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

    /// What the calls of Activate, Deactivate and Remove that are under way still have to tell. One
    /// inside the other: each works on its own end of the list and cuts it off when it is done.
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
