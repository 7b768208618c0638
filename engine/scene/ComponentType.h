#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Placer.h"

#include <memory>
#include <string_view>
#include <type_traits>

// The classes of components that templates can name. A class with FIELDS registers itself in its source file:
//
//     REGISTER_COMPONENTS(DoorAgent, Elevator)
//
// That works for sources that are linked as objects. A linker drops the unused files of a static library, so the
// engine adds its classes by a call, AddEngineComponents. A template that names an unregistered class fails the
// build of the content.

namespace engine {

/// The callbacks that a class overrides, so that the others aren't dispatched to it.
struct OwnCallbacks {
    bool started = false;
    bool step = false;
    bool frame = false;
    bool lateFrame = false;
    bool focusOrQuit = false;

    bool NeedStart() const { return started || step || frame || lateFrame; }
};

struct ComponentType {
    const RecordType* record;
    std::unique_ptr<Component> (*make)();
    void* (*toRecord)(Component& component);
    /// Null for a class that is no Placer.
    Placer* (*toPlacer)(Component& component);
    OwnCallbacks callbacks;
};

template <class T> constexpr OwnCallbacks CallbacksOf() {
    using Plain = void (Component::*)();
    using Timed = void (Component::*)(float);
    return {.started = !std::is_same_v<decltype(&T::OnStarted), Plain>,
            .step = !std::is_same_v<decltype(&T::OnStep), Timed>,
            .frame = !std::is_same_v<decltype(&T::OnFrame), Timed>,
            .lateFrame = !std::is_same_v<decltype(&T::OnLateFrame), Timed>,
            .focusOrQuit =
                !std::is_same_v<decltype(&T::OnFocusLost), Plain> || !std::is_same_v<decltype(&T::OnQuit), Plain>};
}

template <class T> Placer* PlacerOf(Component& component) {
    if constexpr (std::is_base_of_v<Placer, T>)
        return &static_cast<T&>(component);
    else
        return nullptr;
}

template <class T> const ComponentType& ComponentTypeOf() {
    static const ComponentType type{
        &T::FieldsOf(), []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
        [](Component& component) -> void* { return &static_cast<T&>(component); }, &PlacerOf<T>, CallbacksOf<T>()};
    return type;
}

class ComponentTypes {
public:
    template <class... Classes> static void Add() { (Add(ComponentTypeOf<Classes>()), ...); }
    static void Add(const ComponentType& type);
    static const ComponentType* Find(std::string_view className);
};

} // namespace engine

/// Registers the classes before main runs. Use it once in a source file.
#define REGISTER_COMPONENTS(...)                                                                                       \
    [[maybe_unused]] static const bool componentsRegistered = (::engine::ComponentTypes::Add<__VA_ARGS__>(), true);
