/*
 * Turns the JSON of a template into an object tree and resolves the references between its parts.
 * ResourceKind's Read parses the bytes and hands them to a TemplateReader, which builds the tree
 * recursively and queues the fields of each component for later. While the queue is worked off,
 * references go through Find to Template::Refer, which searches outward from the component's own
 * object.
 */
#include "engine/scene/Template.h"

#include "engine/base/Log.h"
#include "engine/base/VectorValues.h"

#include <nlohmann/json.hpp>

// A template's file is its description as compact JSON, which loads twice as fast as the same tree as CBOR.
//
// It is read in two passes. The first creates all objects and components. The second fills the fields, when everything
// that a field can refer to exists.

namespace engine {

namespace {

template <class T> void ReadMember(const Json& object, std::string_view name, T& value) {
    const Json* member = JsonMember(object, name);
    // A missing member leaves the value alone, so the caller's initial value is the default.
    if (!member) return;
    try {
        ValueOps<T>::Read(value, *member);
    } catch (const JsonError& error) {
        throw error.Within(name);
    }
}

// Reads one template. The queue points into the description and the new tree, so both must stay
// alive until Read returns. A JsonError in the tree itself leaves Read, while one in a component's
// fields is logged and the next component is read.
class TemplateReader : private RefFinder {
public:
    explicit TemplateReader(std::string_view path) : path_(path) {}

    std::unique_ptr<Object> Read(const Json& description) {
        std::unique_ptr<Object> root = MakeObject(description);
        for (const Unread& unread : unread_) ReadFields(unread);
        return root;
    }

private:
    struct Unread {
        Component* component;
        const Json* fields;
    };

    std::unique_ptr<Object> MakeObject(const Json& description) {
        auto object = std::make_unique<Object>("");
        ReadMember(description, "name", object->name);
        ReadMember(description, "tag", object->tag);
        ReadMember(description, "layer", object->layer);
        // The place is set while the object has no components yet, so there is no placer to
        // notify.
        ReadPlace(description, object->Place());
        if (const Json* components = JsonMember(description, "components"))
            for (std::size_t i = 0; i < JsonListSize(*components); ++i)
                MakeComponent(JsonElement(*components, i), *object);
        if (const Json* children = JsonMember(description, "children"))
            for (std::size_t i = 0; i < JsonListSize(*children); ++i)
                object->Adopt(MakeObject(JsonElement(*children, i)));
        bool active = true;
        ReadMember(description, "active", active);
        object->SetActive(active);
        return object;
    }

    static void ReadPlace(const Json& description, Transform& place) {
        // A missing scale must give 1, not 0, or the object would shrink to a point.
        glm::vec3 position(0), angles(0), scale(1);
        ReadMember(description, "position", position);
        ReadMember(description, "angles", angles);
        ReadMember(description, "scale", scale);
        place.SetLocalPosition(position);
        place.SetLocalAngles(angles);
        place.SetLocalScale(scale);
    }

    void MakeComponent(const Json& description, Object& object) {
        std::string className;
        ReadMember(description, "class", className);
        const ComponentType* type = ComponentTypes::Find(className);
        if (!type) {
            Log::Once("component " + className, LogLevel::Warning, "No component class is called " + className);
            // The object is kept without this component, whose fields are not queued either.
            return;
        }
        Component& component = object.AddComponent(*type);
        bool enabled = true;
        ReadMember(description, "enabled", enabled);
        component.SetEnabled(enabled);
        if (const Json* fields = JsonMember(description, "fields")) unread_.push_back({&component, fields});
    }

    void ReadFields(const Unread& unread) {
        const ComponentType& type = *unread.component->Type();
        // Find starts its search here, so this must be set before the record is read.
        from_ = unread.component->Owner();
        try {
            ReadRecord(*type.record, type.toRecord(*unread.component), *unread.fields);
        } catch (const JsonError& error) {
            Log::Error("{0}: {1} of {2}: {3}", path_, type.record->name, from_->name, error.what());
        }
    }

    Tracked* Find(const Json& name, bool (*wanted)(const Tracked&)) override {
        Object* object = Template::Refer(*from_, JsonString(name));
        // Without an object this returns null. Otherwise the object itself is tried first, then
        // its components in order. If "Title" is wanted as a Text, the object doesn't fit and its
        // first Text is returned.
        if (!object || wanted(*object)) return object;
        for (const auto& component : object->Components())
            if (wanted(*component)) return component.get();
        return nullptr;
    }

    std::string_view path_;
    std::vector<Unread> unread_;
    const Object* from_ = nullptr;
};

} // namespace

std::string Template::Pack(const Json& description) {
    return JsonText(description);
}

/// Returns the object at a path whose first name may be at any depth, or null. A direct path is preferred.
static Object* FindBelow(const Object& object, std::string_view path) {
    // For "Top/Title", a direct child Top with a child Title wins. Failing that, "Top" is searched
    // at any depth and "Title" directly below the one found. Without a slash, the object found by
    // the deep search is itself the result.
    if (Object* child = object.Find(path)) return child;
    const std::size_t end = path.find('/');
    const Object* first = object.FindDeep(path.substr(0, end));
    return first && end != path.npos ? first->Find(path.substr(end + 1)) : const_cast<Object*>(first);
}

Object* Template::Refer(const Object& from, std::string_view path) {
    if (path == ".") return const_cast<Object*>(&from);
    // The search widens by one ancestor at a time, so a match near the starting object hides one
    // of the same name farther away.
    for (const Object* above = &from; above; above = above->Parent()) {
        if (above->name == path) return const_cast<Object*>(above);
        if (Object* found = FindBelow(*above, path)) return found;
    }
    return nullptr;
}

std::shared_ptr<const Template> ResourceKind<Template>::Read(std::string_view path, std::string_view bytes) {
    // The queued fields point into the parsed description, which is a temporary that lasts until
    // the end of this statement and so covers both passes.
    return std::make_shared<const Template>(TemplateReader(path).Read(*ParseJson(bytes)));
}

} // namespace engine
