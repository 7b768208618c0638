#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/scene/Transform.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// An object is a named node of a scene that holds components and child objects.
//
// An object owns its components and its children; a scene owns the objects without a parent. A
// template is an object tree outside every world: it can be read and changed like any other, but no
// callback ever runs in it, and what is destroyed in it is gone at once. Instancing a template, a
// part of one or a live object copies the tree (see World::Instance).
//
// A destroyed object stays in its parent's list of children, readable, until the end of the frame; but searches skip
// it, and it gets no more callbacks.

namespace engine {

class World;

class Object final : public Tracked {
public:
    explicit Object(std::string name);
    ~Object() override;

    std::string name;
    std::string tag;
    int layer = 0;

    World* GetWorld() const { return world_; }

    bool ActiveSelf() const { return activeSelf_; }
    bool ActiveInHierarchy() const { return activeInHierarchy_; }
    void SetActive(bool active);

    Object* Parent() const { return parent_ && !parent_->isScene_ ? parent_ : nullptr; }
    std::span<const std::unique_ptr<Object>> Children() const { return children_; }
    Object* Child(int index) const;
    /// Passing null moves the object to the root of its scene. Does nothing if the parent is this object or one of its
    /// descendants, or is in another world.
    void SetParent(Object* parent, bool keepWorldPlace = true);
    /// Appends a tree as the last child. If this object is active, the tree's OnCreated and OnShown run now.
    Object& Adopt(std::unique_ptr<Object> tree);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetFirstSibling();
    void SetLastSibling();

    /// Returns a child by name or a descendant by path ("A/B/C"), hidden ones included, or null.
    Object* Find(std::string_view path) const;
    /// Returns the first descendant with that name, hidden ones included, or null.
    Object* FindDeep(std::string_view name) const;

    Transform& Place() {
        UpdatePlace();
        return place_;
    }
    const Transform& Place() const {
        UpdatePlace();
        return place_;
    }
    Placer* GetPlacer() const { return placer_; }

    template <class T> T& Add() { return static_cast<T&>(AddComponent(ComponentTypeOf<T>())); }
    Component& AddComponent(const ComponentType& type);
    std::span<const std::unique_ptr<Component>> Components() const { return components_; }

    /// Returns the first component of that class, base class or interface, or null.
    template <class T> T* Get() const;
    template <class T> T& GetOrAdd();
    /// These three search the object itself too.
    template <class T> T* GetInParents() const;
    template <class T> T* GetBelow(bool hiddenToo = false) const;
    template <class T> std::vector<T*> GetAllBelow(bool hiddenToo = false) const;

    /// Marks the tree as destroyed at once, and deletes it at the end of the frame.
    void Destroy();
    void DestroyAfter(float seconds);
    bool Destroyed() const override { return destroyed_; }
    /// Keeps a root object alive when another scene is loaded.
    void SurviveScenes() { survivesScenes_ = true; }

private:
    friend class Callbacks;
    friend class Component;
    friend class Transform;
    friend class TreeCopy;
    friend class World;

    Object& Attach(std::unique_ptr<Object> tree);
    std::unique_ptr<Object> Release();
    void EnterWorld(World* world);
    void UpdateActive();
    void UpdateDestroyed();
    void UpdatePlace() const;
    bool IsBelow(const Object& other) const;
    bool Removed() const;
    void EndLives();

    World* world_ = nullptr;
    Object* parent_ = nullptr;
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    Transform place_;
    Placer* placer_ = nullptr;
    bool isScene_ = false;
    bool activeSelf_ = true;
    bool activeInHierarchy_ = false;
    bool doomed_ = false;
    /// Destroy was called on this object or on an ancestor.
    bool destroyed_ = false;
    /// Its components have got OnDestroyed or are getting it; the object only waits to be deleted.
    bool removed_ = false;
    bool survivesScenes_ = false;
    mutable bool placing_ = false;
};

template <class T> T* Object::Get() const {
    for (const auto& component : components_)
        if (auto* wanted = dynamic_cast<T*>(component.get())) return wanted;
    return nullptr;
}

template <class T> T& Object::GetOrAdd() {
    T* there = Get<T>();
    return there ? *there : Add<T>();
}

template <class T> T* Object::GetInParents() const {
    for (const Object* object = this; object; object = object->Parent())
        if (T* wanted = object->Get<T>()) return wanted;
    return nullptr;
}

template <class T> T* Object::GetBelow(bool hiddenToo) const {
    if (!hiddenToo && !activeSelf_) return nullptr;
    if (T* wanted = Get<T>()) return wanted;
    for (const auto& child : children_)
        if (T* wanted = child->destroyed_ ? nullptr : child->GetBelow<T>(hiddenToo)) return wanted;
    return nullptr;
}

template <class T> std::vector<T*> Object::GetAllBelow(bool hiddenToo) const {
    std::vector<T*> found;
    const auto visit = [&](const Object& object, const auto& self) -> void {
        if (!hiddenToo && !object.activeSelf_) return;
        for (const auto& component : object.components_)
            if (auto* wanted = dynamic_cast<T*>(component.get())) found.push_back(wanted);
        for (const auto& child : object.children_)
            if (!child->destroyed_) self(*child, self);
    };
    visit(*this, visit);
    return found;
}

} // namespace engine
