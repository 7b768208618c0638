/*
 * Turns a folder of content sources into a package. Build drives it: FindFiles sorts the sources
 * into four lists by their suffixes, ExpectFiles announces outputs before they exist, and then
 * pictures, copied files, typed YAML files and templates are built in that order. Later steps lean
 * on earlier ones, as rigs take attachment sizes from the pictures. Problems gather in problems_
 * and decide at the end whether the build succeeded.
 */
#include "engine/compiler/Content.h"

#include "engine/compiler/Forms.h"
#include "engine/compiler/Pictures.h"
#include "engine/compiler/Score.h"
#include "engine/compiler/Templates.h"
#include "engine/graphics/Material.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Rig.h"
#include "engine/scene/Template.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <fstream>
#include <iostream>

// Only rendered pictures are cached between builds, because only they are slow. Everything else is rebuilt each time,
// so a template that is unchanged still fails when a picture that it shows has been removed.

namespace engine {

namespace fs = std::filesystem;

namespace {

/// Reports resource paths that the package doesn't contain.
class PathCheck : public ResourceCheck {
public:
    explicit PathCheck(const Package& package) : package_(package) {}

    // An empty path means no resource and passes. The extension comes with its dot, which the
    // message drops: there is no sprite "ui/logo".
    void Check(const std::string& path, std::string_view extension) override {
        if (path.empty() || package_.Has(path + std::string(extension))) return;
        throw JsonError("there is no " + std::string(extension.substr(1)) + " \"" + path + "\"");
    }

private:
    const Package& package_;
};

/// Gives each attachment that has no size of its own the size of its picture in the rig's atlas.
void FillSizes(Json& rig, const Pictures& pictures) {
    if (!rig.contains("slots") || !rig.contains("atlas")) return;
    const std::string atlas = rig["atlas"];
    for (std::size_t i = 0; i < rig["slots"].size(); ++i) {
        Json& slot = rig["slots"][i];
        if (!slot.contains("attachments")) continue;
        for (auto& [name, attachment] : slot["attachments"].items()) {
            // Comes before the test below, so an attachment without content is stored as an object
            // even in a dressed slot, which gets no size.
            if (attachment.is_null()) attachment = Json::object();
            // One given dimension is enough to leave both alone.
            if (attachment.contains("width") || attachment.contains("height") || slot.value("dressed", false)) continue;
            const glm::vec2* size = pictures.SizeInAtlas(atlas, name);
            // The Within calls below go from the innermost name outward, the order in which nested
            // readers add theirs while an error passes up.
            if (!size)
                throw JsonError("the atlas \"" + atlas + "\" has no picture \"" + name + "\"")
                    .Within(name)
                    .Within("attachments")
                    .Within(std::to_string(i))
                    .Within("slots");
            attachment["width"] = size->x;
            attachment["height"] = size->y;
        }
    }
}

// Changes the path only when it returns true, so callers can test for a suffix and strip it in one
// step.
bool RemoveSuffix(std::string& path, std::string_view ending) {
    if (!path.ends_with(ending)) return false;
    path.resize(path.size() - ending.size());
    return true;
}

} // namespace

// The package folder comes from the member build_, as the parameter has been moved from. Members
// are initialised in the order of their declaration, so build_ must be declared before package_.
Content::Content(fs::path content, fs::path build)
    : content_(std::move(content)), build_(std::move(build)), package_(build_ / "package") {}

bool Content::Build() {
    problems_.Guard([&] { look_ = Look(Source::Read(content_ / "look.yaml", content_.filename() / "look.yaml")); });
    FindFiles();
    ExpectFiles();
    for (const Maker& make : makers_) problems_.Guard([&] { make(package_); });

    const PathCheck check(package_);
    Pictures pictures(look_, package_, problems_, build_ / "rendered");
    for (const File& file : pictures_)
        problems_.Guard([&] { pictures.Add(file.file, content_.filename() / file.name, file.path); });
    // Runs once every picture has been added, and before BuildKind asks for picture sizes.
    pictures.Build();
    // ExpectFiles leaves these out, so they are copied before the typed files and templates are
    // read.
    for (const File& file : others_) problems_.Guard([&] { package_.Copy(file.path, file.file); });
    for (const File& file : kinds_) problems_.Guard([&] { BuildKind(file, pictures); });
    BuildTemplates();

    for (const std::string& problem : problems_.All()) std::cerr << problem << '\n';
    if (!problems_.All().empty()) return false;
    // Reached only without problems, so a failed build doesn't get as far as removing anything.
    package_.RemoveOthers();
    return true;
}

void Content::FindFiles() {
    for (const fs::directory_entry& top : fs::directory_iterator(content_)) {
        // Files directly in the content folder, such as look.yaml, are not packaged by this loop.
        if (!top.is_directory() || !IsComponent(top.path().filename().string())) continue;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(top)) {
            if (!entry.is_regular_file()) continue;
            File file{entry.path(), entry.path().lexically_relative(content_).generic_string(), {}};
            file.path = file.name;
            // Each successful test also shortens file.path. What is left after ".yaml" decides the
            // list: "bat.rig.yaml" becomes "bat.rig", a typed file, while "bat.yaml" becomes
            // "bat", a template.
            if (RemoveSuffix(file.path, ".svg"))
                pictures_.push_back(file);
            else if (RemoveSuffix(file.path, ".yaml"))
                (fs::path(file.path).has_extension() ? kinds_ : templates_).push_back(file);
            else
                others_.push_back(file);
        }
    }
    // Directory iterators give entries in no fixed order. Sorting by name keeps the build order,
    // and so the order of messages, the same everywhere.
    for (auto* files : {&pictures_, &templates_, &kinds_, &others_}) std::ranges::sort(*files, {}, &File::name);
}

void Content::ExpectFiles() {
    for (const File& file : templates_) package_.Expect(file.path + ".template");
    for (const File& file : kinds_) package_.Expect(file.path);
    for (const File& file : pictures_) {
        if (Pictures::IsSet(file.path)) continue;
        std::string path = file.path;
        if (RemoveSuffix(path, ".atlas")) package_.Expect(path + ".atlas");
        // RemoveSuffix shortens path before the two parts are joined. "logo.svg" thus expects
        // "logo.sprite", "logo.texture.svg" expects "logo.png", and "icons.atlas.svg" expects
        // "icons.atlas" and "icons.png".
        package_.Expect(path + (path == file.path && !RemoveSuffix(path, ".texture") ? ".sprite" : ".png"));
    }
}

void Content::BuildKind(const File& file, const Pictures& pictures) {
    const Source source = Source::Read(file.file, content_.filename() / file.name);
    const std::string kind = fs::path(file.path).extension();
    // A source with a "copy" entry names a finished file, which goes into the package without
    // being parsed here.
    if (const Source* copied = source.Find("copy")) return package_.Copy(file.path, copied->text);

    Json json = ToJson(source);
    try {
        const StrictReading strict;
        // A score is stored as the sound it plays, under the same name with ".wav", so it returns
        // before the JSON is written.
        if (kind == ".score")
            return package_.Write(fs::path(file.path).replace_extension(".wav"), Score::Read(json).Play());
        if (kind == ".rig") {
            // Sizes go in before the rig is read, and into the same JSON that is written below.
            FillSizes(json, pictures);
            // The result is dropped: rigs, clips and materials are read here just so that bad data
            // raises its error during the build.
            Rig::Read(json.dump());
        }
        if (kind == ".clip") Clip::Read(json.dump());
        if (kind == ".material") {
            Material material;
            ValueOps<Material>::Read(material, json);
        }
    } catch (const JsonError& error) {
        source.Fail(error);
    }
    package_.Write(file.path, json.dump());
}

void Content::BuildTemplates() {
    Forms forms(content_);
    TemplateCompiler compiler(look_, problems_);
    for (const File& file : templates_)
        problems_.Guard([&] {
            const Source root = forms.Read(file.name);
            // The checks see the template as read, before it is compiled.
            for (const TemplateCheck& check : templateChecks_) check(file.path, root, problems_);
            package_.Write(file.path + ".template",
                           Template::Pack(compiler.Compile(root, fs::path(file.path).filename())));
        });
}

// Writes a make rule whose prerequisites are the content folder and everything in it, one per
// line.
void Content::WriteDependencies(const fs::path& file, const std::string& target) const {
    std::string list = target + ":";
    const auto add = [&](const fs::path& path) {
        list += " \\\n ";
        for (const char c : path.string()) list.append(c == ' ' ? "\\" : "") += c;
    };
    add(content_);
    // Folders are listed along with files, because adding or removing a file changes the folder's
    // modification time and so triggers a rebuild.
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(content_)) add(entry.path());
    WriteWhole(file, list + "\n");
}

} // namespace engine
