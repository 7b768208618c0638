/*
 * Owns the object tree and drives it frame by frame. The children of top_ are scenes: the open
 * one, the survivors, and those that are loaded but not yet active. A frame first applies pending
 * notices and scene changes, then runs starts, input, fixed steps, frame callbacks, routines,
 * animation, late callbacks and drawing. Destroyed objects stay in memory until RemoveDestroyed,
 * at the end of the frame or when a scene takes over.
 */
#include "engine/scene/World.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Copy.h"
#include "engine/scene/Template.h"

#include <algorithm>

namespace engine {

static constexpr float kStepSeconds = 0.02f;
/// Sums of frame times are inexact, so a step or a delay that is short by less than this many seconds counts as due.
static constexpr double kTimeTolerance = 1e-4;

// The world made last. Each world restores its predecessor when it ends, so worlds must be
// destroyed in the reverse order of their creation.
static World* current = nullptr;

World::World() : top_(std::make_unique<Object>("World")), before_(current) {
    current = this;
    top_->world_ = this;
    top_->isScene_ = true;
    // No parent can activate the top, so its flag is set directly, before the scenes below it are
    // activated.
    top_->activeInHierarchy_ = true;
    survivors_ = &NewScene("Survivors");
    survivors_->SetActive(true);
    openScene_ = newObjectsGoTo_ = &NewScene("");
    openScene_->SetActive(true);
}

World::~World() {
    top_->doomed_ = true;
    // Callbacks and routines have to go while the components they point to still exist, so the
    // tree is freed after them. This world remains the current one until that is done.
    top_->UpdateDestroyed();
    callbacks_.Remove(*top_);
    routines_.Clear();
    top_.reset();
    current = before_;
}

World& World::Current() {
    return *current;
}

// Frames

void World::Frame() {
    BeginFrame();
    Clock::BeginFrame();
    RunFrame();
}

void World::Frame(float seconds) {
    BeginFrame();
    Clock::BeginFrame(seconds);
    RunFrame();
}

void World::BeginFrame() {
    Log::Deliver();
    // The turn advances before scene changes, so a routine that one of them starts counts as
    // paused in this turn and isn't resumed by this frame's RunDue.
    routines_.BeginFrame();
    TellFocusAndQuit();
    ChangeScenes();
}

void World::RunFrame() {
    const float seconds = Clock::FrameTime();
    RunStarts();
    for (std::size_t i = 0; i < systems_.size(); ++i) Guarded([&] { systems_[i].system->HandleInput(*this); });
    RunSteps();
    // A frame may be too short for a step, and the last step may create components, so starts run
    // once more before the frame callbacks.
    RunStarts();
    callbacks_.RunFrames(seconds);
    routines_.RunDue();
    for (std::size_t i = 0; i < systems_.size(); ++i) Guarded([&] { systems_[i].system->Animate(*this, seconds); });
    callbacks_.RunLateFrames(seconds);
    Draw();
    routines_.RunEndOfFrame();
    RemoveDestroyed();
}

void World::Draw() {
    for (std::size_t i = 0; i < systems_.size(); ++i) Guarded([&] { systems_[i].system->Draw(*this); });
}

void World::RunSteps() {
    timeToStep_ += Clock::FrameTime();
    // Time that doesn't fill a step is carried over. A frame of 0.05 s makes two steps and leaves
    // 0.01; another of 0.05 then makes three. A step taken slightly early leaves a small negative
    // rest, so no time is gained.
    while (timeToStep_ + kTimeTolerance >= kStepSeconds) {
        timeToStep_ -= kStepSeconds;
        RunStarts();
        callbacks_.RunSteps(kStepSeconds);
        for (std::size_t i = 0; i < systems_.size(); ++i)
            Guarded([&] { systems_[i].system->Step(*this, kStepSeconds); });
    }
}

void World::RunStarts() {
    callbacks_.RunStarts();
}

void World::LoseFocus() {
    focusLost_ = true;
}

void World::Quit() {
    toQuit_ = true;
}

void World::TellFocusAndQuit() {
    // The flag is cleared before the callbacks run, so a new loss of focus reported by one of them
    // is kept for the next frame.
    if (std::exchange(focusLost_, false)) callbacks_.TellFocusLost();
    if (!std::exchange(toQuit_, false)) return;
    callbacks_.TellQuit();
    quitting_ = true;
}

// Objects

Object& World::Create(std::string name, Object* parent) {
    return (parent ? parent : newObjectsGoTo_)->Adopt(std::make_unique<Object>(std::move(name)));
}

static std::unique_ptr<Object> Clone(const Object& source) {
    std::unique_ptr<Object> copy = CopyTree(source);
    copy->name += "(Clone)";
    return copy;
}

Object& World::Instance(const Object& source, Object* parent) {
    return (parent ? parent : newObjectsGoTo_)->Adopt(Clone(source));
}

Object& World::Instance(const Object& source, const glm::vec3& position, const glm::quat& rotation, Object* parent) {
    // The world position can be set only once the parent is known, and the object is activated
    // only after that, so code that runs on activation finds it in its final place.
    Object& copy = (parent ? parent : newObjectsGoTo_)->Attach(Clone(source));
    copy.Place().SetPosition(position);
    copy.Place().SetRotation(rotation);
    copy.UpdateActive();
    return copy;
}

Component& World::InstanceComponent(const Component& component, Object* parent) {
    const auto originals = component.Owner()->Components();
    const auto place =
        std::find_if(originals.begin(), originals.end(), [&](const auto& c) { return c.get() == &component; });
    // The copy's components are in the same order, so the index carries over: the original's third
    // component gives the copy's third.
    return *Instance(*component.Owner(), parent).Components()[place - originals.begin()];
}

template <class Fits> static Object* FindActive(const Object& top, Fits fits) {
    for (const auto& child : top.Children()) {
        // An inactive or destroyed object hides its whole subtree. Otherwise an object is tested
        // before its children, and those before its next sibling.
        if (!child->ActiveInHierarchy() || child->Destroyed()) continue;
        if (fits(*child)) return child.get();
        if (Object* found = FindActive(*child, fits)) return found;
    }
    return nullptr;
}

/// Returns the first active object that fits, or null. The scene roots themselves are never returned.
template <class Fits> static Object* FindInScenes(const Object& top, Fits fits) {
    for (const auto& scene : top.Children()) {
        if (!scene->ActiveInHierarchy() || scene->Destroyed()) continue;
        if (Object* found = FindActive(*scene, fits)) return found;
    }
    return nullptr;
}

Object* World::Find(std::string_view name) const {
    return FindInScenes(*top_, [=](const Object& object) { return object.name == name; });
}

Object* World::FindWithTag(std::string_view tag) const {
    return FindInScenes(*top_, [=](const Object& object) { return object.tag == tag; });
}

void World::DestroyLater(Object& object, float seconds) {
    toDestroyLater_.push_back({&object, Clock::GameTime() + seconds});
}

void World::RemoveDestroyed() {
    std::erase_if(toDestroyLater_, [](const LateDestroy& late) {
        // An object that has been destroyed meanwhile is null here, and its entry is just dropped.
        // With 1.5 seconds asked for at game time 10, the entry is due at 11.5.
        if (Clock::GameTime() + kTimeTolerance < late.time) return false;
        if (late.object) late.object->Destroy();
        return true;
    });
    if (doomed_.empty()) return;

    // Callbacks may destroy more objects. They are appended to the list and removed in this pass.
    for (std::size_t i = 0; i < doomed_.size(); ++i) callbacks_.Remove(*doomed_[i]);
    callbacks_.Forget();
    routines_.Forget();
    // All objects move to removed_ before one is freed, so a doomed child of a doomed parent still
    // exists when its turn comes, and EndLives runs with all of them in memory.
    for (Object* object : doomed_) removed_.push_back(object->Release());
    doomed_.clear();
    for (const auto& object : removed_) object->EndLives();
    removed_.clear();
}

// Scenes

Object& World::SceneOf(const Object& object) const {
    // The object must be below top_, which counts as a scene too and so ends the walk. For a scene
    // root the result is top_.
    Object* scene = object.parent_;
    while (!scene->isScene_) scene = scene->parent_;
    return *scene;
}

/// Adds an empty scene, which is inactive until it is activated.
Object& World::NewScene(std::string name) {
    auto scene = std::make_unique<Object>(std::move(name));
    scene->isScene_ = true;
    scene->activeSelf_ = false;
    Object& added = top_->Adopt(std::move(scene));
    // New scenes go in front, so searches by name or tag reach the open scene before the
    // survivors.
    added.SetFirstSibling();
    return added;
}

void World::AddScene(std::string name, SceneMaker maker) {
    makers_[std::move(name)] = std::move(maker);
}

std::shared_ptr<SceneChange> World::LoadScene(std::string name, bool activate) {
    // The change is merely queued here; the next BeginFrame carries it out.
    return changes_.emplace_back(new SceneChange(std::move(name), true, activate));
}

std::shared_ptr<SceneChange> World::UnloadScene(std::string name) {
    return changes_.emplace_back(new SceneChange(std::move(name), false, true));
}

void World::ChangeScenes() {
    if (changes_.empty()) return;
    for (std::size_t i = 0; i < changes_.size(); ++i) {
        // A scene maker may queue further changes and so move the list's elements, hence the copy
        // of the pointer. Those changes are handled in this same loop.
        const std::shared_ptr<SceneChange> change = changes_[i];
        if (change->load_ && !change->scene_) Make(*change);
        if (change->activate_ && !change->failed_) TakeOver(*change);
    }
    std::erase_if(changes_, [](const auto& change) { return change->failed_ || change->Ready(); });
}

void World::Make(SceneChange& change) {
    Object& scene = NewScene(change.name_);
    newObjectsGoTo_ = &scene;
    bool filled = false;
    Guarded([&] { filled = Fill(scene); });
    // This is reached after a failure too, so later objects don't land in the abandoned scene.
    newObjectsGoTo_ = openScene_;
    if (filled) {
        change.scene_ = &scene;
        // Loaded but not active: the change stays queued at 0.9 until activate_ is set, and
        // TakeOver makes it 1.
        change.progress_ = 0.9f;
    } else {
        change.failed_ = true;
        scene.Destroy();
    }
}

bool World::Fill(Object& scene) {
    // A maker registered for the name takes precedence over a stored template.
    const auto maker = makers_.find(scene.name);
    if (maker != makers_.end()) {
        maker->second(*this);
        return true;
    }
    const auto stored = Resources::Load<Template>("Scenes/" + scene.name);
    if (!stored) return false;
    // The scene is copied as one tree, so that references between its root objects point at the copies.
    const std::unique_ptr<Object> all = CopyTree(stored->Root());
    while (!all->children_.empty()) scene.Adopt(all->children_.front()->Release());
    return true;
}

void World::TakeOver(SceneChange& change) {
    change.progress_ = 1;
    // Unloading a scene that isn't open counts as done and changes nothing.
    if (!change.load_ && openScene_->name != change.name_) return;

    Object& old = *openScene_;
    // An unload opens an empty scene instead, so there is still a place for new objects.
    openScene_ = newObjectsGoTo_ = change.load_ ? change.scene_.Get() : &NewScene("");
    // Release shifts the next child into slot i, so i advances only past children that stay.
    for (std::size_t i = 0; i < old.children_.size();) {
        Object& object = *old.children_[i];
        if (object.survivesScenes_ && !object.destroyed_)
            survivors_->Adopt(object.Release());
        else
            ++i;
    }
    old.Destroy();
    // The old scene is removed before the new one is activated, so code that runs on activation no
    // longer meets its objects.
    RemoveDestroyed();
    openScene_->SetActive(true);
}

} // namespace engine
