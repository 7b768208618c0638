#pragma once

#include "engine/base/Json.h"

#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// A Source is a YAML node that remembers its file and line, so that every error can be located. Nodes of several files
// can be merged into one tree.

namespace engine {

struct SourcePlace {
    std::shared_ptr<const std::string> file;
    int line = 0;
    int column = 0;
};

/// A mistake in the content: "content/Blueprints/Bag.yaml:12:5: there is no field ..."
class ContentError : public std::runtime_error {
public:
    ContentError(const SourcePlace& place, const std::string& problem);
};

struct Source {
    enum class Kind { None, Word, List, Map };
    struct Member;

    Kind kind = Kind::None;
    SourcePlace place;
    /// The text of a scalar.
    std::string text;
    /// Whether it is in quotes or a block, and so is always a string.
    bool quoted = false;
    std::vector<Source> items;
    std::vector<Member> members;

    /// Throws ContentError for invalid YAML and for duplicate keys.
    static Source Read(const std::filesystem::path& file, const std::string& shownAs);
    static Source Parse(const std::string& yaml, const std::string& shownAs);
    static Source Word(std::string text, const SourcePlace& place);

    bool IsWord(std::string_view wanted) const { return kind == Kind::Word && !quoted && text == wanted; }
    const Source* Find(std::string_view name) const;
    Source* Find(std::string_view name);
    /// Returns the member of that name, and appends it if it is missing.
    Source& At(std::string_view name);
    void Remove(std::string_view name);

    [[noreturn]] void Fail(const std::string& problem) const { throw ContentError(place, problem); }
    /// Throws the JSON error as a ContentError, located at the node that it concerns.
    [[noreturn]] void Fail(const JsonError& error) const;
    void ExpectMap(const char* what) const;
};

struct Source::Member {
    std::string name;
    SourcePlace place;
    Source value;
};

/// Converts a node to JSON. Unquoted scalars become numbers, true, false or null if they look like one.
Json ToJson(const Source& source);

} // namespace engine
