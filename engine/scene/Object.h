#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/scene/Transform.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// An object is a named place in a scene that holds components and other objects.
//
// An object owns its components and its children; a scene owns the objects without a parent. A
// template is an object tree outside every world: it can be read and changed like any other, but no
// callback ever runs in it. Instancing a template, a part of one or a live object copies the tree
// (see World::Instance).
//
// A destroyed object stays in its parent's list of children, readable, until the end of the frame;
// but finds skip it, and nothing calls it any more.

namespace engine {

class World;

/// Computes the place of its object: a rectangle of the interface, from its anchors and its parent.
/// Asked whenever the place is read.
class Placer {
public:
    virtual void UpdatePlace() = 0;

protected:
    ~Placer() = default;
};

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

    Object* Parent() const { return parent_; }
    std::span<const std::unique_ptr<Object>> Children() const { return children_; }
    Object* Child(int index) const;
    /// None puts the object at the root of its scene.
    void SetParent(Object* parent, bool keepWorldPlace = true);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetFirstSibling();
    void SetLastSibling();

    /// By name or path ("A/B/C"), hidden ones included.
    Object* Find(std::string_view path) const;
    /// The first below this object with that name, however deep, hidden ones included.
    Object* FindDeep(std::string_view name) const;

    Transform& Place();
    const Transform& Place() const;
    void SetPlacer(Placer* placer) { placer_ = placer; }

    template <class T> T& Add() { return static_cast<T&>(AddComponent(ComponentTypeOf<T>())); }
    Component& AddComponent(const ComponentType& type);
    std::span<const std::unique_ptr<Component>> Components() const { return components_; }

    /// By class, base class or interface.
    template <class T> T* Get() const;
    template <class T> T& GetOrAdd();
    template <class T> T* GetInParents() const;
    template <class T> T* GetBelow(bool hiddenToo = false) const;
    template <class T> std::vector<T*> GetAllBelow(bool hiddenToo = false) const;

    /// Takes effect at the end of the frame.
    void Destroy();
    void DestroyAfter(float seconds);
    bool Destroyed() const override { return destroyed_; }

private:
    friend class World;

    World* world_ = nullptr;
    Object* parent_ = nullptr;
    std::vector<std::unique_ptr<Object>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::vector<const ComponentType*> types_;
    Transform place_;
    Placer* placer_ = nullptr;
    bool activeSelf_ = true;
    bool activeInHierarchy_ = false;
    bool destroyed_ = false;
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
    for (const Object* object = this; object; object = object->parent_)
        if (T* wanted = object->Get<T>()) return wanted;
    return nullptr;
}

template <class T> T* Object::GetBelow(bool hiddenToo) const {
    if (!hiddenToo && !activeSelf_) return nullptr;
    if (T* wanted = Get<T>()) return wanted;
    for (const auto& child : children_)
        if (T* wanted = child->GetBelow<T>(hiddenToo)) return wanted;
    return nullptr;
}

template <class T> std::vector<T*> Object::GetAllBelow(bool hiddenToo) const {
    std::vector<T*> found;
    const auto visit = [&](const Object& object, const auto& self) -> void {
        if (!hiddenToo && !object.activeSelf_) return;
        for (const auto& component : object.components_)
            if (auto* wanted = dynamic_cast<T*>(component.get())) found.push_back(wanted);
        for (const auto& child : object.children_) self(*child, self);
    };
    visit(*this, visit);
    return found;
}

} // namespace engine
