#pragma once

#include "engine/compiler/Look.h"
#include "engine/compiler/Package.h"
#include "engine/compiler/Problems.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

// Builds the package, all that the game loads, from the content folder, all that people write and draw.
// A file is loaded by the path under which it stands there:
//
//     Blueprints/UI/Panel_Bag.yaml    the template Blueprints/UI/Panel_Bag
//     Rigs/Ghost.rig.yaml             YAML of another kind: clip, rig, material, or anything as JSON
//     Sprites/Knife.svg               a picture, see Pictures.h
//     AudioSource/Click.score.yaml    a sound, see Score.h
//     Map/Floor1.txt                  anything else as it is
//
// Folders with small letters are not for the game to load as they are: parts, tables, texts.

namespace engine {

class Pictures;

class Content {
public:
    /// Rendered pictures are kept in the second folder from one build to the next.
    Content(std::filesystem::path content, std::filesystem::path build);

    /// Adds files to the package that are made in another way. They are there when templates are checked.
    using Maker = std::function<void(Package& package)>;
    void AddMaker(Maker maker) { makers_.push_back(std::move(maker)); }
    /// Adds a rule for templates. It gets each one's path and its object tree with all parts filled in.
    using TemplateCheck = std::function<void(const std::string& path, const Source& root, Problems& problems)>;
    void AddTemplateCheck(TemplateCheck check) { templateChecks_.push_back(std::move(check)); }

    /// False when something is wrong; then all of it has been told on the standard error output.
    bool Build();
    /// All files and folders that the package depends on, in the form that build tools read.
    void WriteDependencies(const std::filesystem::path& file, const std::string& target) const;

private:
    struct File {
        std::filesystem::path file;
        /// Below the content folder.
        std::string name;
        /// Without the ending that says how it is built.
        std::string path;
    };

    void FindFiles();
    void ExpectFiles();
    void BuildKind(const File& file, const Pictures& pictures);
    void BuildTemplates();

    std::filesystem::path content_;
    std::filesystem::path build_;
    std::vector<Maker> makers_;
    std::vector<TemplateCheck> templateChecks_;
    Package package_;
    Problems problems_;
    Look look_;
    std::vector<File> pictures_, templates_, kinds_, others_;
};

} // namespace engine
