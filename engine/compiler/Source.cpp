/*
 * Reads YAML into trees of Source nodes that know their place, and converts them to JSON.
 * SourceReader copies the parsed YAML node by node; callers may then change the tree with At and
 * Remove before ToJson turns it into plain values. Since JSON has no places, Fail goes the other
 * way: it follows the path at the start of a JSON error back to the node that caused it. For that,
 * the names and list positions in the JSON must match those of the tree.
 */
#include "engine/compiler/Source.h"

#include "engine/base/Text.h"

#include <nlohmann/json.hpp>
#include <yaml-cpp/yaml.h>

#include <algorithm>

namespace engine {

namespace {

class SourceReader {
public:
    // All nodes share one copy of the file's name, which lives on in their places after the reader
    // is gone.
    explicit SourceReader(const std::string& file) : file_(std::make_shared<const std::string>(file)) {}

    // The marks of yaml-cpp count from 0, places from 1.
    SourcePlace At(const YAML::Mark& mark) const { return {file_, mark.line + 1, mark.column + 1}; }

    // A null node matches none of the branches and keeps Kind::None.
    Source Read(const YAML::Node& node) const {
        Source source;
        source.place = At(node.Mark());
        if (node.IsScalar()) {
            source.kind = Source::Kind::Word;
            source.text = node.Scalar();
            // yaml-cpp gives quoted and block scalars the tag "!", and plain ones "?".
            source.quoted = node.Tag() == "!";
        } else if (node.IsSequence()) {
            source.kind = Source::Kind::List;
            for (const YAML::Node& item : node) source.items.push_back(Read(item));
        } else if (node.IsMap()) {
            source.kind = Source::Kind::Map;
            for (const auto& member : node) AddMember(source, member.first, member.second);
        }
        return source;
    }

private:
    void AddMember(Source& map, const YAML::Node& key, const YAML::Node& value) const {
        const SourcePlace place = At(key.Mark());
        if (!key.IsScalar()) throw ContentError(place, "expected a name");
        // Find returns the first match, so a second member of the same name would go unnoticed.
        if (map.Find(key.Scalar())) throw ContentError(place, "\"" + key.Scalar() + "\" stands here twice");
        map.members.push_back({key.Scalar(), place, Read(value)});
        // An empty value is located at its name, so that errors about it point to something
        // visible.
        if (value.IsNull()) map.members.back().value.place = place;
    }

    std::shared_ptr<const std::string> file_;
};

/// Returns the value at a path such as "tracks.Lid.x.0", or null. Names may contain dots; the longest match wins.
const Source* Follow(const Source* source, std::string_view path) {
    while (!path.empty()) {
        const Source* next = nullptr;
        std::size_t used = 0;
        const auto consider = [&](std::string_view name, const Source& value) {
            // A name must end where the path ends or at a dot, so "Lid" doesn't match "Lidded.x".
            // For "Lid.x.0", a member "Lid.x" wins over "Lid".
            const bool matches = path.starts_with(name) && (path.size() == name.size() || path[name.size()] == '.');
            if (!matches || (next && name.size() < used)) return;
            next = &value;
            used = name.size();
        };
        for (const Source::Member& member : source->members) consider(member.name, member.value);
        for (std::size_t i = 0; i < source->items.size(); ++i) consider(std::to_string(i), source->items[i]);
        if (!next) return nullptr;
        source = next;
        // Drops the name and the dot after it. The last name has no dot, hence the minimum.
        path.remove_prefix(std::min(used + 1, path.size()));
    }
    return source;
}

Json WordToJson(const Source& word) {
    const std::string& text = word.text;
    if (word.quoted) return text;
    if (text == "true") return true;
    if (text == "false") return false;
    if (text == "null" || text == "~" || text.empty()) return nullptr;
    // Keeps words such as "nan" or "0x10" as text, whatever ParseNumber would make of them.
    const bool maybeNumber = text.find_first_not_of("0123456789+-.eE") == text.npos;
    if (maybeNumber) {
        // Whole numbers are tried first, so that "3" stays an integer in the JSON.
        if (const auto whole = ParseNumber<long long>(text)) return *whole;
        if (const auto number = ParseNumber<double>(text)) return *number;
    }
    return text;
}

} // namespace

ContentError::ContentError(const SourcePlace& place, const std::string& problem)
    : std::runtime_error(
          Format("{0}:{1}:{2}: {3}", place.file ? *place.file : "?", place.line, place.column, problem)) {}

// Loading is passed in as a function so that it runs inside the try, and syntax errors get a place
// too. A ContentError from the reader is no YAML::Exception and passes unchanged.
template <class Load> static Source ReadYaml(const std::string& shownAs, Load load) {
    const SourceReader reader(shownAs);
    try {
        return reader.Read(load());
    } catch (const YAML::Exception& error) {
        throw ContentError(reader.At(error.mark), error.msg);
    }
}

Source Source::Read(const std::filesystem::path& file, const std::string& shownAs) {
    return ReadYaml(shownAs, [&] { return YAML::LoadFile(file.string()); });
}

Source Source::Parse(const std::string& yaml, const std::string& shownAs) {
    return ReadYaml(shownAs, [&] { return YAML::Load(yaml); });
}

// The word is unquoted, so ToJson still turns a text like "0" into a number.
Source Source::Word(std::string text, const SourcePlace& place) {
    Source word;
    word.kind = Kind::Word;
    word.place = place;
    word.text = std::move(text);
    return word;
}

const Source* Source::Find(std::string_view name) const {
    const auto found = std::ranges::find(members, name, &Member::name);
    return found == members.end() ? nullptr : &found->value;
}

Source* Source::Find(std::string_view name) {
    return const_cast<Source*>(std::as_const(*this).Find(name));
}

// A new member starts without a value and takes this node's place. The reference holds only until
// members are added or removed, as that may move the others.
Source& Source::At(std::string_view name) {
    if (Source* found = Find(name)) return *found;
    kind = Kind::Map;
    members.push_back({std::string(name), place, {}});
    members.back().value.place = place;
    return members.back().value;
}

void Source::Remove(std::string_view name) {
    std::erase_if(members, [&](const Member& member) { return member.name == name; });
}

// The path may itself contain ": ", so each one is tried as its end, from the left.
// "tracks.Lid.x.0: expected a number" fails at item 0 of x with the rest as its message. If no
// beginning leads to a node, the whole message is reported here.
void Source::Fail(const JsonError& error) const {
    const std::string_view whole = error.what();
    for (std::size_t end = whole.find(": "); end != whole.npos; end = whole.find(": ", end + 1))
        if (const Source* there = Follow(this, whole.substr(0, end))) there->Fail(std::string(whole.substr(end + 2)));
    Fail(std::string(whole));
}

// A name with nothing after it has Kind::None and passes as an empty map.
void Source::ExpectMap(const char* what) const {
    if (kind != Kind::Map && kind != Kind::None) Fail(std::string("expected ") + what + ", as \"name: value\"");
}

Json ToJson(const Source& source) {
    switch (source.kind) {
    case Source::Kind::Word:
        return WordToJson(source);
    case Source::Kind::List: {
        Json list = Json::array();
        for (const Source& item : source.items) list.push_back(ToJson(item));
        return list;
    }
    case Source::Kind::Map: {
        Json map = Json::object();
        for (const Source::Member& member : source.members) map[member.name] = ToJson(member.value);
        return map;
    }
    case Source::Kind::None:
        break;
    }
    return nullptr;
}

} // namespace engine
