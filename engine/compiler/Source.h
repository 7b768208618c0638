#pragma once

#include "engine/base/Json.h"

#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// A source is a piece of YAML that somebody wrote, and remembers where it stands, so that every mistake
// can be told with file and line. Pieces of several files are put together into one tree.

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
    /// Of a word.
    std::string text;
    /// Written in quotes, or as a block: a text and nothing else.
    bool quoted = false;
    std::vector<Source> items;
    std::vector<Member> members;

    /// Throws ContentError for broken YAML and for names that stand twice.
    static Source Read(const std::filesystem::path& file, const std::string& shownAs);
    static Source Parse(const std::string& yaml, const std::string& shownAs);
    static Source Word(std::string text, const SourcePlace& place);

    bool IsWord(std::string_view wanted) const { return kind == Kind::Word && !quoted && text == wanted; }
    const Source* Find(std::string_view name) const;
    Source* Find(std::string_view name);
    /// The member of that name; a new one stands last.
    Source& At(std::string_view name);
    void Remove(std::string_view name);

    [[noreturn]] void Fail(const std::string& problem) const { throw ContentError(place, problem); }
    /// Fails with what JSON reading found wrong in this source, at the place where it is wrong.
    [[noreturn]] void Fail(const JsonError& error) const;
    void ExpectMap(const char* what) const;
};

struct Source::Member {
    std::string name;
    SourcePlace place;
    Source value;
};

/// The same values as JSON. Plain words are numbers, true, false or null where they look like one.
Json ToJson(const Source& source);

} // namespace engine
