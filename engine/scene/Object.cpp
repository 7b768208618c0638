/*
 * Keeps the tree of objects and the state that nodes take from above: world, active and destroyed.
 * Release and Attach move ownership without callbacks; UpdateActive then compares the wanted state
 * with the stored one and has the world's Callbacks tell the tree. In a world, Destroy marks the
 * tree and queues it, while outside one it deletes a child at once. Place() first lets the nearest
 * placer do its work.
 */
#include "engine/scene/Object.h"

#include "engine/scene/World.h"

#include <algorithm>

namespace engine {

Object::Object(std::string objectName) : name(std::move(objectName)) {
    place_.owner_ = this;
}

Object::~Object() {
    // The children are destroyed next, and every Ref into the tree must be null by then.
    if (!parent_) EndLives();
}

// A child's destructor skips this because its parent_ is still set, so the top covers the tree
// once.
void Object::EndLives() {
    EndLife();
    for (const auto& component : components_) component->EndLife();
    for (const auto& child : children_) child->EndLives();
}

// Activity

void Object::SetActive(bool active) {
    if (activeSelf_ == active) return;
    activeSelf_ = active;
    UpdateActive();
}

void Object::UpdateActive() {
    // Without a parent the result is inactive, so a detached tree returns below before world_ is
    // needed.
    const bool active = activeSelf_ && !removed_ && parent_ && parent_->activeInHierarchy_;
    if (active == activeInHierarchy_) return;
    if (active)
        world_->callbacks_.Activate(*this);
    else
        world_->callbacks_.Deactivate(*this);
}

// The tree

Object* Object::Child(int index) const {
    return index >= 0 && index < static_cast<int>(children_.size()) ? children_[index].get() : nullptr;
}

// Also true for the object itself, which keeps SetParent from hanging an object under itself.
bool Object::IsBelow(const Object& other) const {
    for (const Object* above = this; above; above = above->parent_)
        if (above == &other) return true;
    return false;
}

/// Returns whether this object or an ancestor is being removed. Such a tree can't gain or lose children.
bool Object::Removed() const {
    for (const Object* above = this; above; above = above->parent_)
        if (above->removed_) return true;
    return false;
}

void Object::SetParent(Object* parent, bool keepWorldPlace) {
    // A scene is itself an object, so moving to the root means becoming its child.
    if (!parent && world_) parent = &world_->SceneOf(*this);
    if (!parent || !parent_ || parent == parent_ || parent->IsBelow(*this)) return;
    if (Removed() || parent->Removed() || parent->world_ != world_) return;

    // Read before Release, while the old parent still determines them. Place() lets a placer
    // finish first.
    const glm::vec3 position = Place().Position();
    const glm::quat rotation = place_.Rotation();
    const glm::vec3 scale = place_.Scale();
    parent->Attach(Release());
    if (keepWorldPlace) {
        place_.SetScale(scale);
        place_.SetRotation(rotation);
        Place().SetPosition(position);
    }
    // Callbacks come last, when tree and transform are settled. A move between two active parents
    // changes no state and calls nothing.
    UpdateActive();
}

std::unique_ptr<Object> Object::Release() {
    auto& siblings = parent_->children_;
    const auto place = siblings.begin() + SiblingIndex();
    // Moved out before the erase, which would otherwise delete this object. The caller must have
    // checked that there is a parent.
    std::unique_ptr<Object> self = std::move(*place);
    siblings.erase(place);
    parent_ = nullptr;
    return self;
}

Object& Object::Adopt(std::unique_ptr<Object> tree) {
    Object& child = Attach(std::move(tree));
    child.UpdateActive();
    return child;
}

/// Appends a child without running any callback.
Object& Object::Attach(std::unique_ptr<Object> tree) {
    Object& child = *tree;
    children_.push_back(std::move(tree));
    child.parent_ = this;
    child.place_.MakeStale();
    if (child.world_ != world_) child.EnterWorld(world_);
    // The inherited mark follows the new parent: a child moved out from under a destroyed one is
    // alive again, unless Destroy was called on the child itself.
    if (child.destroyed_ != (child.doomed_ || destroyed_)) child.UpdateDestroyed();
    return child;
}

void Object::EnterWorld(World* world) {
    world_ = world;
    for (const auto& child : children_) child->EnterWorld(world);
}

int Object::SiblingIndex() const {
    if (!parent_) return 0;
    const auto& siblings = parent_->children_;
    const auto self = std::find_if(siblings.begin(), siblings.end(), [this](const auto& s) { return s.get() == this; });
    return static_cast<int>(self - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    if (!parent_) return;
    const auto begin = parent_->children_.begin();
    const int from = SiblingIndex();
    const int to = std::clamp(index, 0, static_cast<int>(parent_->children_.size()) - 1);
    // The siblings in between keep their order. In A B C D, moving A from 0 to 2 gives B C A D,
    // and moving D from 3 to 1 gives A D B C.
    if (from < to)
        std::rotate(begin + from, begin + from + 1, begin + to + 1);
    else
        std::rotate(begin + to, begin + from, begin + from + 1);
}

void Object::SetFirstSibling() {
    SetSiblingIndex(0);
}

void Object::SetLastSibling() {
    if (parent_) SetSiblingIndex(static_cast<int>(parent_->children_.size()) - 1);
}

Object* Object::Find(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (const auto& child : children_) {
        if (child->destroyed_ || child->name != first) continue;
        if (slash == std::string_view::npos) return child.get();
        // Names may repeat: for "A/B", a second child A is tried if the first has no B.
        if (Object* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Object* Object::FindDeep(std::string_view wanted) const {
    for (const auto& child : children_) {
        if (child->destroyed_) continue;
        if (child->name == wanted) return child.get();
        // The search goes deep first, so a match below the first child wins over a second child of
        // that name.
        if (Object* found = child->FindDeep(wanted)) return found;
    }
    return nullptr;
}

// Transforms

void Object::UpdatePlace() const {
    const Object* placed = this;
    while (placed && !placed->placer_) placed = placed->parent_;
    // The placer may ask for places while it works; placing_ ends that recursion.
    if (!placed || placed->placing_) return;
    placed->placing_ = true;
    placed->placer_->UpdatePlace();
    placed->placing_ = false;
}

// Components

Component& Object::AddComponent(const ComponentType& type) {
    components_.push_back(type.make());
    Component& component = *components_.back();
    // Owner and type must be set before Callbacks::Add, which reads both and may run OnCreated at
    // once.
    component.owner_ = this;
    component.type_ = &type;
    // If several components are placers, the last one added counts.
    if (Placer* placer = type.toPlacer(component)) placer_ = placer;
    if (activeInHierarchy_) world_->callbacks_.Add(component);
    return component;
}

// Destroying

void Object::Destroy() {
    if (doomed_) return;
    if (!world_) {
        // The returned owner is dropped, which deletes this object, so no member may be touched
        // afterwards.
        if (parent_) Release();
        return;
    }
    // Marks this object as the one Destroy was called on, whereas destroyed_ also covers its
    // descendants. It also keeps the object from being queued twice.
    doomed_ = true;
    world_->doomed_.push_back(this);
    if (!destroyed_) UpdateDestroyed();
}

void Object::DestroyAfter(float seconds) {
    if (world_) world_->DestroyLater(*this, seconds);
}

void Object::UpdateDestroyed() {
    destroyed_ = doomed_ || (parent_ && parent_->destroyed_);
    // Goes down only where the mark changes; a child that is doomed itself stays destroyed
    // whatever its parent's state.
    for (const auto& child : children_)
        if (child->destroyed_ != (child->doomed_ || destroyed_)) child->UpdateDestroyed();
}

} // namespace engine
