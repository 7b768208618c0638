#pragma once

#include "engine/compiler/Look.h"
#include "engine/compiler/Package.h"
#include "engine/compiler/Problems.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

// Builds the package that the game loads from the hand-written content folder. A resource's path follows from its
// file's path:
//
//     Blueprints/UI/Panel_Bag.yaml    the template Blueprints/UI/Panel_Bag
//     Rigs/Ghost.rig.yaml             YAML of another kind: clip, rig, material, or anything as JSON
//     Sprites/Knife.svg               a picture, see Pictures.h
//     AudioSource/Click.score.yaml    a sound, see Score.h
//     Map/Floor1.txt                  anything else as it is
//
// Lower-case folders hold inputs that the game doesn't load directly: parts, tables, texts.

namespace engine {

class Pictures;

class Content {
public:
    /// Rendered pictures are cached in `build` between builds.
    Content(std::filesystem::path content, std::filesystem::path build);

    /// A maker adds generated files to the package. Makers run before templates are checked.
    using Maker = std::function<void(Package& package)>;
    void AddMaker(Maker maker) { makers_.push_back(std::move(maker)); }
    /// Adds a rule for templates. It gets each one's path and its object tree with all parts filled in.
    using TemplateCheck = std::function<void(const std::string& path, const Source& root, Problems& problems)>;
    void AddTemplateCheck(TemplateCheck check) { templateChecks_.push_back(std::move(check)); }

    /// Returns false if there are problems, after printing all of them to the standard error output.
    bool Build();
    /// Writes a depfile with all files and folders that the package depends on.
    void WriteDependencies(const std::filesystem::path& file, const std::string& target) const;

private:
    struct File {
        std::filesystem::path file;
        /// The file's path inside the content folder.
        std::string name;
        /// The resource path: the name without its extension.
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
