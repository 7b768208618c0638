#pragma once

#include "engine/scene/Callbacks.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routines.h"

#include <functional>
#include <map>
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

/// A scene on its way in or out. A routine can wait for it.
class SceneChange {
public:
    /// From 0 to 1. Rests at 0.9 until the activation is allowed.
    float Progress() const { return progress_; }
    bool Ready() const { return progress_ == 1; }
    void AllowActivation() { activate_ = true; }

private:
    friend class World;

    SceneChange(std::string name, bool load, bool activate)
        : name_(std::move(name)), load_(load), activate_(activate) {}

    std::string name_;
    bool load_;
    bool activate_;
    float progress_ = 0;
    bool failed_ = false;
    Ref<Object> scene_;
};

class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    /// The world of the running game, or of the running test.
    static World& Current();

    /// A frame as long as the last one took.
    void Frame();
    /// A frame of a given length.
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
    /// At a place in the world.
    Object& Instance(const Object& source, const glm::vec3& position, const glm::quat& rotation,
                     Object* parent = nullptr);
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
    /// True once everybody has been told.
    bool Quitting() const { return quitting_; }

    /// How a scene is made, by name: fills the empty scene with its objects. A scene that nobody has
    /// added is a template below "Scenes/"; the children of its root are the scene's objects.
    using SceneMaker = std::function<void(World&)>;
    void AddScene(std::string name, SceneMaker maker);
    /// Loads a scene while the open one goes on, and lets it take over in step 1 of a later frame. If
    /// there is no such scene, the log says so and the change is never done.
    std::shared_ptr<SceneChange> LoadScene(std::string name, bool activate = true);
    /// Harmless if the scene is gone.
    std::shared_ptr<SceneChange> UnloadScene(std::string name);

private:
    friend class Component;
    friend class Object;

    struct Entry {
        std::type_index type;
        std::unique_ptr<System> system;
    };

    struct LateDestroy {
        Ref<Object> object;
        double time;
    };

    Component& InstanceComponent(const Component& component, Object* parent);
    Object& SceneOf(const Object& object) const;
    void DestroyLater(Object& object, float seconds);
    void RemoveDestroyed();
    void BeginFrame();
    void RunFrame();
    void RunSteps();
    void TellFocusAndQuit();

    Object& NewScene(std::string name);
    void ChangeScenes();
    void Make(SceneChange& change);
    bool Fill(Object& scene);
    void TakeOver(SceneChange& change);

    std::vector<Entry> systems_;
    Callbacks callbacks_;
    Routines routines_;
    double timeToStep_ = 0;

    /// Above everything: its children are the scenes.
    std::unique_ptr<Object> top_;
    Object* survivors_;
    Object* openScene_;
    /// Where objects without a parent go: the open scene, or the one that is being made.
    Object* newObjectsGoTo_;

    std::map<std::string, SceneMaker, std::less<>> makers_;
    std::vector<std::shared_ptr<SceneChange>> changes_;
    std::vector<Object*> doomed_;
    std::vector<std::unique_ptr<Object>> removed_;
    std::vector<LateDestroy> toDestroyLater_;
    bool focusLost_ = false;
    bool toQuit_ = false;
    bool quitting_ = false;
    World* before_;
};

} // namespace engine
