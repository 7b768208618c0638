#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"

#include <memory>
#include <string>
#include <string_view>

// A template is an object tree that is loaded once and instanced often:
//
//     auto panel = Resources::Load<Template>("Panels/Panel_Bag");
//     if (panel) World::Current().Instance(panel->Root(), canvas);
//
// Every Load returns the same tree. It can be changed, and no callback ever runs in it.
//
// The content compiler describes the tree as JSON, and Pack makes the file of it. Everything but the
// name may be missing:
//
//     {"name": "Title", "tag": "", "layer": 0, "active": true,
//      "position": [0, 0, 0], "angles": [0, 0, 0], "scale": [1, 1, 1],
//      "components": [{"class": "Text", "enabled": true, "fields": {"text": "Bag"}}],
//      "children": [{"name": ...}]}
//
// A field that refers to an object, or to a component of one, holds a name or a path ("Title",
// "Top/Title"). It is looked up from the component's own object, then from each object above that one:
// a name may be the object's own, and a name or the beginning of a path may stand anywhere below it.
// "." is the own object, whatever its name.

namespace engine {

class Template {
public:
    explicit Template(std::unique_ptr<Object> root) : root_(std::move(root)) {}

    Object& Root() const { return *root_; }

    /// Returns the bytes of a template file.
    static std::string Pack(const Json& description);
    /// Resolves a reference in a field, starting from an object. Returns null if there is no such object.
    static Object* Refer(const Object& from, std::string_view path);

private:
    std::unique_ptr<Object> root_;
};

template <> struct ResourceKind<Template> {
    static constexpr std::string_view kExtension = ".template";
    static std::shared_ptr<const Template> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
