#pragma once

#include "engine/scene/Object.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

// The world holds the open scene and runs its frames, the same way in the window, without a display
// and in tests. One frame has twelve steps:
//
//    1 loaded scenes take over; focus lost and quit are told
//    2 the frame's time is taken
//    3 OnStarted, for each active component that lacks it (repeated before each input event, each
//      physics step and step 6)
//    4 input events, in order of arrival
//    5 physics steps of 0.02 s: OnStep, movement, contacts
//    6 OnFrame; a component not yet started waits for the next frame
//    7 routines that are due
//    8 tweens, then rigs, then clips
//    9 OnLateFrame
//   10 layout, then drawing
//   11 routines that wait for the end of the frame
//   12 destroyed objects are removed
//
// Within a step components go in order of their creation. What a step does beyond objects and
// routines is the business of a System: contacts, tweens, the interface, the renderer.

namespace engine {

/// A part of the engine that takes its turn in every frame.
class System {
public:
    virtual ~System() = default;
    virtual void HandleInput(World&) {}
    virtual void Step(World&, float) {}
    virtual void Animate(World&, float) {}
    virtual void Draw(World&) {}
};

class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    /// The world of the running game, or of the running test.
    static World& Current();

    void Frame(float seconds);

    /// Systems take their turns in order of adding. A system that is asked for and missing is added.
    template <class T, class... Args> T& AddSystem(Args&&... args) {
        auto system = std::make_unique<T>(std::forward<Args>(args)...);
        T& added = *system;
        systems_.push_back({typeid(T), std::move(system)});
        return added;
    }
    template <class T> T& Get() {
        for (const auto& [type, system] : systems_)
            if (type == typeid(T)) return static_cast<T&>(*system);
        return AddSystem<T>();
    }

    Object& Create(std::string name, Object* parent = nullptr);
    /// A deep copy named "X(Clone)": references inside the tree point into the copy. OnCreated and
    /// OnShown have run when this returns, if the copy is active.
    Object& Instance(const Object& source, Object* parent = nullptr);
    /// Copies the component's whole object and gives the copy's component.
    template <class T> T& InstanceOf(const T& component, Object* parent = nullptr) {
        return static_cast<T&>(InstanceComponent(component, parent));
    }

    /// In the whole scene: active objects only, first in tree order.
    Object* Find(std::string_view name) const;
    Object* FindWithTag(std::string_view tag) const;

    void RunStarts();
    /// Told in step 1 of the next frame.
    void LoseFocus();
    void Quit();
    bool Quitting() const;

    /// How a scene is made, by name: fills the empty scene with its objects.
    using SceneMaker = std::function<void(World&)>;
    void AddScene(std::string name, SceneMaker maker);

private:
    struct Entry {
        std::type_index type;
        std::unique_ptr<System> system;
    };

    Component& InstanceComponent(const Component& component, Object* parent);

    std::vector<Entry> systems_;
};

} // namespace engine
