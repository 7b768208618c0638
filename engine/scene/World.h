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
//    1 OnFocusLost and OnQuit; then loaded scenes are activated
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
// routines is done by a System: contacts, tweens, the interface, the renderer.

namespace engine {

/// A part of the engine that is updated in every frame.
class System {
public:
    virtual ~System() = default;
    virtual void HandleInput(World&) {}
    virtual void Step(World&, float) {}
    virtual void Animate(World&, float) {}
    virtual void Draw(World&) {}
};

/// A scene that is being loaded or unloaded. A routine can await it.
class SceneChange {
public:
    /// Returns a value from 0 to 1, which stays at 0.9 until the activation is allowed.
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

    /// Returns the world of the running game or test.
    static World& Current();

    /// Runs a frame whose length is the real time since the last one.
    void Frame();
    /// Runs a frame of a given length.
    void Frame(float seconds);
    /// Draws the world as it is, without a frame.
    void Draw();

    /// Systems are updated in the order in which they were added. Get adds a system that is missing.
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
    /// Returns a deep copy named "X(Clone)": references inside the tree point into the copy. OnCreated and OnShown have
    /// run when this returns, if the copy is active.
    Object& Instance(const Object& source, Object* parent = nullptr);
    /// The same, at a world position and rotation.
    Object& Instance(const Object& source, const glm::vec3& position, const glm::quat& rotation,
                     Object* parent = nullptr);
    /// Copies the component's whole object and returns the copy's component.
    template <class T> T& InstanceOf(const T& component, Object* parent = nullptr) {
        return static_cast<T&>(InstanceComponent(component, parent));
    }

    /// Returns the first active object with that name in tree order, or null.
    Object* Find(std::string_view name) const;
    Object* FindWithTag(std::string_view tag) const;

    void RunStarts();
    /// Components are notified in step 1 of the next frame.
    void LoseFocus();
    void Quit();
    /// Returns whether the next frame will notify the components of the quit.
    bool WillQuit() const { return toQuit_; }
    /// Returns true once all components have been notified of the quit.
    bool Quitting() const { return quitting_; }

    /// A scene maker fills an empty scene with its objects. A scene without a maker is a template in "Scenes/", whose
    /// root's children become the scene's objects.
    using SceneMaker = std::function<void(World&)>;
    void AddScene(std::string name, SceneMaker maker);
    /// Loads a scene while the open one keeps running, and activates it in step 1 of a later frame. If there is no such
    /// scene, that is logged and the change never finishes.
    std::shared_ptr<SceneChange> LoadScene(std::string name, bool activate = true);
    /// Does nothing if the scene is already gone.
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

    /// The root of everything. Its children are the scenes.
    std::unique_ptr<Object> top_;
    Object* survivors_;
    Object* openScene_;
    /// The scene that gets new objects without a parent: the open one, or the one that is being built.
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
