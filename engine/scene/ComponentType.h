#pragma once

#include "engine/scene/Component.h"

#include <memory>
#include <string_view>
#include <type_traits>

// The classes of components that templates can name. Each part of the system adds its own:
//
//     ComponentTypes::Add<Image>();            // a class with FIELDS(Image, ...)
//
// A template that names a class nobody has added still loads, without that component.

namespace engine {

/// The per-frame callbacks that a class really has, so that nobody is called for nothing.
struct Callbacks {
    bool step = false;
    bool frame = false;
    bool lateFrame = false;
};

struct ComponentType {
    const RecordType* record;
    std::unique_ptr<Component> (*make)();
    void* (*toRecord)(Component& component);
    Callbacks callbacks;
};

template <class T> constexpr Callbacks CallbacksOf() {
    using Timed = void (Component::*)(float);
    return {!std::is_same_v<decltype(&T::OnStep), Timed>, !std::is_same_v<decltype(&T::OnFrame), Timed>,
            !std::is_same_v<decltype(&T::OnLateFrame), Timed>};
}

template <class T> const ComponentType& ComponentTypeOf() {
    static const ComponentType type{
        &T::FieldsOf(), []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
        [](Component& component) -> void* { return &static_cast<T&>(component); }, CallbacksOf<T>()};
    return type;
}

class ComponentTypes {
public:
    template <class T> static void Add() { Add(ComponentTypeOf<T>()); }
    static void Add(const ComponentType& type);
    static const ComponentType* Find(std::string_view className);
};

} // namespace engine
