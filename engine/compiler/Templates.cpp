/*
 * Compiles the source of a template into a JSON description of its objects, and checks it against
 * real ones on the way. MakeObject goes down the source and creates both, noting in CreatedObject
 * which source belongs to which component. ReadFields then goes through description and objects
 * together and adds the fields. Each field or property passes through Checked, which settles the
 * form in which it is stored. Mistakes in them are collected in `problems_`, so that the rest is
 * still compiled, but an unknown component class ends the compilation.
 */
#include "engine/compiler/Templates.h"

#include "engine/base/VectorValues.h"
#include "engine/compiler/Forms.h"
#include "engine/compiler/Rects.h"
#include "engine/scene/Template.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <memory>

// The tree is built twice: as the description to store, and as real objects. Each field is read into its real
// component, so a value that the game couldn't load is reported here, with its line. Fields are read after all objects
// exist, since they may refer to any of them.

namespace engine {

namespace {

/// Returns whether the object is a UI element: it has a rectangle or a canvas, or a child of it has a rectangle.
bool HasRect(const Source& object) {
    if (object.Find("rect") || object.Find("RectTransform") || object.Find("Canvas")) return true;
    const Source* children = object.Find("children");
    // A child with a canvas starts an interface of its own, so it doesn't make its parent a UI
    // element. A rectangle further down counts for all objects above it, up to such a canvas.
    return children && std::ranges::any_of(children->members, [](const Source::Member& child) {
               return !child.value.Find("Canvas") && HasRect(child.value);
           });
}

/// Returns the source as JSON in which every number and boolean is the string that was written.
Json AsTexts(const Source& source) {
    if (source.kind == Source::Kind::Word) return source.text;
    // ToJson provides the shape, and the loops replace the values in it by position and name. A
    // node without a value stays null.
    Json value = ToJson(source);
    for (std::size_t i = 0; i < source.items.size(); ++i) value[i] = AsTexts(source.items[i]);
    for (const Source::Member& member : source.members) value[member.name] = AsTexts(member.value);
    return value;
}

// A plain word that still begins with "$" at this point was not replaced by a parameter's value.
// The error is located at the word itself, however deep it lies.
void CheckNoParameter(const Source& source) {
    if (source.kind == Source::Kind::Word && !source.quoted && source.text.starts_with('$'))
        source.Fail("there is no parameter \"" + source.text.substr(1) + "\"; write the text in quotes if it is one");
    for (const Source& item : source.items) CheckNoParameter(item);
    for (const Source::Member& member : source.members) CheckNoParameter(member.value);
}

// Serves for one compilation: `tree_` owns the objects and has to live until ReadFields is done,
// since fields are read into them and Find searches them.
class TreeCompiler : private RefFinder {
public:
    TreeCompiler(const Look& look, Problems& problems) : look_(look), problems_(problems) {}

    Json Compile(const Source& root, const std::string& name) {
        Json description = MakeObject(root, name, tree_, false);
        ReadFields(description, tree_);
        return description;
    }

private:
    /// A created object, with the source of each of its components.
    struct CreatedObject {
        // Owns the object until its parent adopts it. After that only `object` leads to it.
        std::unique_ptr<Object> root;
        Object* object = nullptr;
        /// In the order of the description. The RectTransform has no source.
        std::vector<std::pair<Component*, const Source*>> components;
        std::vector<CreatedObject> children;
    };

    Json MakeObject(const Source& source, const std::string& name, CreatedObject& made, bool inInterface) {
        made.root = std::make_unique<Object>(name);
        made.object = made.root.get();
        // Passed on to all children, so that everything below a UI element gets a RectTransform,
        // even without a rect of its own.
        inInterface = inInterface || HasRect(source);

        Json description{{"name", name}};
        Json components = Json::array();
        const Source* children = nullptr;
        // A RectTransform that is written out as a component goes through MakeComponent like the
        // others. Otherwise it is created here, ahead of all other components.
        if (inInterface && !source.Find("RectTransform")) {
            made.components.emplace_back(&made.object->AddComponent(*ComponentTypes::Find("RectTransform")), nullptr);
            problems_.Guard([&] { components.push_back(RectOf(source)); });
        }
        for (const Source::Member& member : source.members) {
            if (IsComponent(member.name))
                components.push_back(MakeComponent(member, made));
            else if (member.name == "children")
                children = &member.value;
            else if (member.name != "rect")
                problems_.Guard([&] { ReadProperty(member, description); });
        }
        if (!components.empty()) description["components"] = std::move(components);
        if (!children || children->members.empty()) return description;

        Json& below = description["children"] = Json::array();
        // Sized once before the loop, because each call below fills its element through a
        // reference, which a growing vector would break.
        made.children.resize(children->members.size());
        for (std::size_t i = 0; i < made.children.size(); ++i) {
            const Source::Member& child = children->members[i];
            below.push_back(MakeObject(child.value, child.name, made.children[i], inInterface));
            // Only the ownership moves. The object stays where it is in memory, so `object`
            // remains valid for ReadFields.
            made.object->Adopt(std::move(made.children[i].root));
        }
        return description;
    }

    // An interface object without a rect fills its parent: four sides of 0 give the anchors 0, 0,
    // 1, 1 and a position and size of 0. ChangeRect is needed to expand "fill" into these sides,
    // as RectToJson doesn't know the word.
    Json RectOf(const Source& source) const {
        static const Source fill = Source::Word("fill", {});
        Source rect;
        if (const Source* written = source.Find("rect"))
            rect = *written;
        else
            ChangeRect(rect, fill);
        return {{"class", "RectTransform"}, {"fields", RectToJson(rect, look_)}};
    }

    Json MakeComponent(const Source::Member& member, CreatedObject& made) {
        // A second component of one class is written as "BoxCollider 2".
        const std::string className = member.name.substr(0, member.name.find(' '));
        Json description{{"class", className}};
        // Stored beside the class rather than among the fields, which is why ReadFields passes
        // over it.
        if (const Source* enabled = member.value.Find("enabled")) description["enabled"] = ToJson(*enabled);
        // Looked up before the component is added, so that an unknown class leaves no entry in
        // `made`.
        const ComponentType* type = ComponentTypes::Find(className);
        if (!type)
            member.value.Fail("no component class is called " + className +
                              "; check the spelling, or name it in REGISTER_COMPONENTS");
        made.components.emplace_back(&made.object->AddComponent(*type), &member.value);
        return description;
    }

    // The type of the value handed to `read` decides which ValueOps checks the property. That
    // value is only a scratch copy: the result goes into the description, not into the real
    // object.
    void ReadProperty(const Source::Member& member, Json& description) const {
        const auto read = [&](auto value) {
            const auto into = [&](const Json& from) { ValueOps<decltype(value)>::Read(value, from); };
            // The right side is evaluated first, so a property that throws leaves no empty entry
            // behind.
            description[member.name] = Checked(member.value, into);
        };
        if (member.name == "tag")
            read(std::string());
        else if (member.name == "layer")
            read(int());
        else if (member.name == "active")
            read(bool());
        else if (member.name == "position" || member.name == "angles" || member.name == "scale")
            read(glm::vec3());
        else
            throw ContentError(member.place, "an object has no \"" + member.name +
                                                 "\"; it has rect, active, tag, layer, position, angles, scale, use, "
                                                 "with, children, and components, which begin with a capital");
    }

    void ReadFields(Json& description, const CreatedObject& made) {
        // Find resolves names from this object. Its own fields are read before the children, whose
        // calls set `from_` anew.
        from_ = made.object;
        for (std::size_t i = 0; i < made.components.size(); ++i) {
            const auto& [component, source] = made.components[i];
            if (!source) continue;
            Json fields = Json::object();
            for (const Source::Member& field : source->members)
                if (field.name != "enabled")
                    problems_.Guard([&] { fields[field.name] = ReadField(*component, field); });
            // The entry is found by its index, so `components` needs the same order as the
            // description. The RectTransform is skipped above but still counts.
            if (!fields.empty()) description["components"][i]["fields"] = std::move(fields);
        }
        for (std::size_t i = 0; i < made.children.size(); ++i) ReadFields(description["children"][i], made.children[i]);
    }

    // ReadRecord expects a whole record, so the field is wrapped in a map with a single member,
    // and front() unwraps it again: volume: 0.5 is read as {volume: 0.5} and returned as 0.5. The
    // wrapping also keeps the field's name in the tree, where Source::Fail can follow an error's
    // path to it.
    Json ReadField(Component& component, const Source::Member& field) const {
        const ComponentType& type = *component.Type();
        Source alone;
        alone.place = field.place;
        alone.At(field.name) = field.value;
        return Checked(alone, [&](const Json& value) { ReadRecord(*type.record, type.toRecord(component), value); })
            .front();
    }

    /// Returns the first form of the value that `read` accepts: as written, with the names of the look resolved, or
    /// with all scalars as strings.
    template <class Read> Json Checked(const Source& source, Read read) const {
        CheckNoParameter(source);
        const StrictReading strict;
        const Json written = ToJson(source);
        // What is returned is the JSON that was accepted, not the value read from it.
        try {
            read(written);
            return written;
        } catch (const JsonError& error) {
            // Texts come last, so that a number stays a number wherever one is accepted. If a
            // field refuses numbers, 007 is offered to it as the string "007", with its zeros.
            for (const Json& other : {look_.WithoutNames(written), AsTexts(source)}) {
                try {
                    read(other);
                    return other;
                } catch (const JsonError&) {
                }
            }
            // Reports the first error, since it concerns the value as it was written and not one
            // of the converted forms.
            source.Fail(error);
        }
    }

    // Resolves a name that a field refers to. The object itself is tried first, then its
    // components in order, and the first of the wanted kind is taken. Both failures are
    // JsonErrors, so Checked goes on to the other forms and finally reports the place.
    Tracked* Find(const Json& name, bool (*wanted)(const Tracked&)) override {
        const std::string& path = JsonString(name);
        Object* object = Template::Refer(*from_, path);
        if (!object) throw JsonError("there is no object \"" + path + "\"");
        if (wanted(*object)) return object;
        for (const auto& component : object->Components())
            if (wanted(*component)) return component.get();
        throw JsonError("the object \"" + path + "\" has no component of the kind that belongs here");
    }

    const Look& look_;
    Problems& problems_;
    CreatedObject tree_;
    // The object whose fields are being read, or null before ReadFields begins.
    const Object* from_ = nullptr;
};

} // namespace

// Each call has a compiler of its own, whose objects are destroyed at the end of the statement.
// Only the description is left.
Json TemplateCompiler::Compile(const Source& root, const std::string& name) {
    return TreeCompiler(look_, problems_).Compile(root, name);
}

} // namespace engine
