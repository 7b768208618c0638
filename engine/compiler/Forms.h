#pragma once

#include "engine/compiler/Source.h"

#include <filesystem>
#include <map>
#include <string>

// Templates are written in a short form that reuses parts; Forms expands it.
//
//     use: Button              the part content/parts/Button.yaml, or a template by its path
//     with: {text: "√"}        values for what the part lists under "parameters"
//
// Any other key beside "use" overrides the part: fields of its components one by one, and its children by name or path.
// "none" removes a component or a child. A child "Cell_{1..20}" expands to twenty children, and $number in it to their
// numbers.

namespace engine {

class Forms {
public:
    explicit Forms(std::filesystem::path content) : content_(std::move(content)) {}

    /// Reads a template of the content folder, with all its parts expanded.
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
    /// The parts that are being expanded, to detect one that uses itself.
    std::vector<std::string> open_;
};

/// Returns whether a key of an object names a component, which starts with a capital.
bool IsComponent(std::string_view name);

} // namespace engine
