#pragma once

#include "engine/compiler/Source.h"

#include <filesystem>
#include <map>
#include <string>

// Objects are written in a short form that reuses parts; this writes them out in full.
//
//     use: Button              the part content/parts/Button.yaml, or a template by its path
//     with: {text: "√"}        values for what the part lists under "parameters"
//
// Whatever else stands beside "use" changes the part: fields of its components one by one, and its
// children by their names or paths. "none" takes a component or a child away. A child "Cell_{1..20}"
// stands for twenty children, and $number in it for their numbers.

namespace engine {

class Forms {
public:
    explicit Forms(std::filesystem::path content) : content_(std::move(content)) {}

    /// The template in a file below the content folder, written out: no object in it uses a part.
    Source Read(const std::string& file);

private:
    using Values = std::map<std::string, Source, std::less<>>;

    const Source& Load(const std::string& file);
    Source ReadPart(const Source& use, const Source* with);
    static Source Fill(const Source& source, const Values& values);
    static std::string FillText(const std::string& text, const Values& values);

    Source Expand(const Source& object);
    void Change(Source& object, const Source& changes);
    void ChangeChildren(Source& object, const Source& changes);
    void ChangeChild(Source& children, const std::string& path, const Source::Member& change);
    static void ChangeComponent(Source& object, const Source::Member& change);

    std::filesystem::path content_;
    std::map<std::string, Source> files_;
    /// Parts that are being read, to notice one that uses itself.
    std::vector<std::string> open_;
};

/// Whether a member of an object is a component: those have capitals.
bool IsComponent(std::string_view name);

} // namespace engine
