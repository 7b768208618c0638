#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Ref.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Routine.h"

// A component gives an object of a scene one ability: a text, a collider, a panel's behaviour.
//
// A component can also be built and called alone, with no object behind it: its fields exist from construction on, and
// Owner() is null.
//
// Callbacks, all optional and all guarded (an error that escapes one is logged and ends that one
// alone). For one component they come in this order:
//   OnCreated   once, when the object first is active in the hierarchy, inside the call that makes
//               or shows it; parents before children
//   OnShown     after it, for the whole tree; again at each later activation
//   OnStarted   once, before the component's first contact, input, physics or frame call; it waits
//               while the object is hidden or the component disabled
//   OnFrame, OnStep, OnLateFrame   while shown and enabled
//   OnHidden    at each deactivation
//   OnDestroyed at the end of the frame in which the object was destroyed, if OnCreated came

namespace engine {

class Collider;
class Object;
class World;
struct ComponentType;

class Component : public Tracked {
public:
    virtual void OnCreated() {}
    virtual void OnShown() {}
    virtual void OnStarted() {}
    virtual void OnStep(float) {}
    virtual void OnFrame(float) {}
    virtual void OnLateFrame(float) {}
    virtual void OnHidden() {}
    virtual void OnDestroyed() {}

    virtual void OnFocusLost() {}
    virtual void OnQuit() {}

    /// Each side receives its own collider first, then the other's.
    virtual void OnContactBegin(Collider&, Collider&) {}
    virtual void OnContactStay(Collider&, Collider&) {}
    virtual void OnContactEnd(Collider&, Collider&) {}

    /// Returns null for a component without an object.
    Object* Owner() const { return owner_; }
    World* GetWorld() const;
    /// Returns null for a component without an object.
    const ComponentType* Type() const { return type_; }
    bool Destroyed() const override;

    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// Returns whether it is enabled, on an object that is active in a scene and not destroyed.
    bool Running() const;
    /// Returns whether it is running and past OnStarted. Only such components get contact, step and frame callbacks.
    bool Ready() const { return started_ && Running(); }

    /// Runs the routine at once up to its first pause. It ends silently when the object is hidden or
    /// destroyed; on a hidden object it doesn't begin. Without an object it never resumes.
    void StartRoutine(Routine routine);
    void StopRoutines();

private:
    friend class Callbacks;
    friend class Object;
    friend class Routines;

    Object* owner_ = nullptr;
    const ComponentType* type_ = nullptr;
    unsigned order_ = 0;
    bool enabled_ = true;
    bool created_ = false;
    bool shown_ = false;
    bool started_ = false;
    bool waitsForStart_ = false;
    bool hasRoutines_ = false;
};

} // namespace engine
