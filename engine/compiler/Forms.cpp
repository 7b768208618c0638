/*
 * Turns one template file into a full object tree. Expand builds an object from the part that it
 * uses, ReadPart loads that part, fills in its parameters and hands it back to Expand, and the
 * Change methods lay the object's own members over the result. Parsed files stay in `files_` and
 * are shared between templates, while `open_` holds the chain of parts being expanded at the
 * moment. Values are filled in before a part is expanded, so a part can pass its own parameters on
 * to the parts it uses.
 */
#include "engine/compiler/Forms.h"

#include "engine/base/Text.h"
#include "engine/compiler/Rects.h"

#include <algorithm>

// An object is expanded in two steps: start from the expanded part that it names under `use`, or from an empty object,
// then apply the object's own members as changes. So overriding a part and writing a new object share one code path.

namespace engine {

// Only the ASCII letters A to Z count as capitals. The test for an empty name must come first,
// since there is no first character to look at.
bool IsComponent(std::string_view name) {
    return !name.empty() && name[0] >= 'A' && name[0] <= 'Z';
}

Source Forms::Read(const std::string& file) {
    return Expand(Load(file));
}

// Parses a file on its first use and keeps the result. The reference stays valid while nested
// parts load more files, because a std::map doesn't move its entries when it grows; Read relies on
// this.
const Source& Forms::Load(const std::string& file) {
    const auto [entry, isNew] = files_.try_emplace(file);
    if (isNew) entry->second = Source::Read(content_ / file, content_.filename() / file);
    return entry->second;
}

// Parts

Source Forms::ReadPart(const Source& use, const Source* with) {
    // The parts folder is tried first, so a part hides a template with the same path.
    std::string file = "parts/" + use.text + ".yaml";
    if (!std::filesystem::exists(content_ / file)) file = use.text + ".yaml";
    if (!std::filesystem::exists(content_ / file))
        use.Fail("there is no part \"" + use.text + "\": neither parts/" + file + " nor " + file);
    // Compares files and not the words under `use`: "Button" and "parts/Button" can both lead to
    // parts/Button.yaml. The file given to Read isn't in `open_` itself, so a template that uses
    // itself is caught one level further down.
    if (std::ranges::find(open_, file) != open_.end()) use.Fail("the part \"" + use.text + "\" uses itself");

    // A copy, since removing "parameters" below would otherwise change the kept file for its next
    // user.
    Source part = Load(file);
    Values values;
    std::string known;
    if (const Source* parameters = part.Find("parameters"))
        for (const Source::Member& parameter : parameters->members) {
            // The value listed in the part is the default, which stands unless `with` names the
            // parameter.
            values[parameter.name] = parameter.value;
            known.append(known.empty() ? "" : ", ").append(parameter.name);
        }
    if (with) {
        with->ExpectMap("values for the part's parameters");
        for (const Source::Member& value : with->members) {
            const auto parameter = values.find(value.name);
            if (parameter == values.end())
                throw ContentError(value.place, "the part \"" + use.text + "\" has no parameter \"" + value.name +
                                                    "\"; it has " + (known.empty() ? "none" : known));
            parameter->second = value.value;
        }
    }
    // Left in place, the list would end up as an ordinary key of the expanded object.
    part.Remove("parameters");
    // The part is open only during its own expansion, so two children side by side may use the
    // same one.
    open_.push_back(file);
    Source expanded = Expand(Fill(part, values));
    open_.pop_back();
    return expanded;
}

Source Forms::Fill(const Source& source, const Values& values) {
    // An unquoted word that is just $name becomes the value itself, which may be a whole map or
    // list. Quoted or unknown words go on to FillText, which replaces only the ${name} form.
    if (source.kind == Source::Kind::Word && !source.quoted && source.text.starts_with('$'))
        if (const auto value = values.find(std::string_view(source.text).substr(1)); value != values.end())
            return value->second;
    Source filled = source;
    filled.text = FillText(source.text, values);
    for (Source& item : filled.items) item = Fill(item, values);
    for (Source::Member& member : filled.members) {
        member.name = FillText(member.name, values);
        member.value = Fill(member.value, values);
    }
    return filled;
}

/// Replaces each ${name} inside a text by its value. Unknown names stay.
std::string Forms::FillText(const std::string& text, const Values& values) {
    std::string filled = text;
    // In "Slot_${n}" start is 5 and end is 8, so the name is the one character at 7, and four
    // characters are replaced. An unclosed "${" ends the search.
    for (std::size_t start = 0; (start = filled.find("${", start)) != filled.npos;) {
        const std::size_t end = filled.find('}', start);
        if (end == filled.npos) break;
        const auto value = values.find(filled.substr(start + 2, end - start - 2));
        if (value == values.end()) {
            start = end;
            continue;
        }
        filled.replace(start, end + 1 - start, value->second.text);
        // Continues behind the inserted value, so a "${" inside that value isn't replaced in its
        // turn.
        start += value->second.text.size();
    }
    return filled;
}

// Changes

Source Forms::Expand(const Source& object) {
    // The result takes the place of the using object, not that of the part.
    object.ExpectMap("an object");
    Source expanded;
    if (const Source* use = object.Find("use")) expanded = ReadPart(*use, object.Find("with"));
    expanded.kind = Source::Kind::Map;
    expanded.place = object.place;
    Change(expanded, object);
    return expanded;
}

// `rect` and components are merged with what is there, and children are changed by name. Any other
// key replaces its old value as a whole.
void Forms::Change(Source& object, const Source& changes) {
    changes.ExpectMap("an object");
    for (const Source::Member& change : changes.members) {
        if (change.name == "use" || change.name == "with") continue;
        if (change.name == "children")
            ChangeChildren(object, change.value);
        else if (change.name == "rect")
            ChangeRect(object.At("rect"), change.value);
        else if (IsComponent(change.name))
            ChangeComponent(object, change);
        else
            object.At(change.name) = change.value;
    }
}

// Fields that the change doesn't mention keep the part's values. A field that it does mention is
// replaced whole, even if it holds a map.
void Forms::ChangeComponent(Source& object, const Source::Member& change) {
    if (change.value.IsWord("none")) return object.Remove(change.name);
    change.value.ExpectMap("the fields of a component");
    Source& component = object.At(change.name);
    component.place = change.value.place;
    component.kind = Source::Kind::Map;
    for (const Source::Member& field : change.value.members) component.At(field.name) = field.value;
}

void Forms::ChangeChildren(Source& object, const Source& changes) {
    changes.ExpectMap("children by their names");
    Source& children = object.At("children");
    children.kind = Source::Kind::Map;
    for (const Source::Member& change : changes.members) {
        const std::size_t open = change.name.find('{'), dots = change.name.find(".."), close = change.name.find('}');
        if (open == change.name.npos) {
            ChangeChild(children, change.name, change);
            continue;
        }
        // For "Cell_{01..12}" open is 5, dots is 8 and close is 12, which gives "01" and "12".
        const std::string first = change.name.substr(open + 1, dots - open - 1);
        const auto from = ParseNumber<int>(first);
        const auto to = ParseNumber<int>(std::string_view(change.name).substr(dots + 2, close - dots - 2));
        if (!from || !to) throw ContentError(change.place, "expected a name like \"Cell_{1..20}\"");
        // Both ends are included. A range that runs backwards makes no children.
        for (int number = *from; number <= *to; ++number) {
            std::string digits = std::to_string(number);
            // Pads to the width of the first number: {01..12} gives 01, 02 and so on to 12, while
            // {1..12} starts with 1. $number stays unpadded.
            digits.insert(0, first.size() - std::min(first.size(), digits.size()), '0');
            const std::string name = change.name.substr(0, open) + digits + change.name.substr(close + 1);
            // Fill reaches nested children too, so with one range inside another, $number in the
            // inner one already holds the outer number.
            const Values values{{"number", Source::Word(std::to_string(number), change.place)}};
            ChangeChild(children, name, {name, change.place, Fill(change.value, values)});
        }
    }
}

/// Applies a change to the descendant at `path`. The value "none" removes it.
void Forms::ChangeChild(Source& children, const std::string& path, const Source::Member& change) {
    const std::size_t slash = path.find('/');
    const std::string name = path.substr(0, slash);
    Source* child = children.Find(name);
    if (slash != path.npos) {
        // Objects along the path must exist already; only the last name may be new.
        if (!child) throw ContentError(change.place, "there is no object \"" + name + "\" to change");
        Source& below = child->At("children");
        below.kind = Source::Kind::Map;
        return ChangeChild(below, path.substr(slash + 1), change);
    }
    if (change.value.IsWord("none")) return children.Remove(name);
    // Without `use` an existing child is changed in place. With `use`, or if the child is new, it
    // is built afresh and nothing of the old one remains.
    if (child && !change.value.Find("use")) return Change(*child, change.value);
    Source& placed = children.At(name);
    placed = Expand(change.value);
    placed.place = change.place;
}

} // namespace engine
