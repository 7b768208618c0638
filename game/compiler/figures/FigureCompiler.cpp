#include "game/compiler/figures/FigureCompiler.h"

#include "engine/base/ReplaceAll.h"
#include "engine/base/Text.h"
#include "engine/compiler/Pictures.h"
#include "engine/compiler/Source.h"
#include "game/characters/AvatarResources.h"
#include "game/compiler/figures/Drawing.h"
#include "game/compiler/figures/Moves.h"
#include "game/compiler/figures/Repertoire.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <set>

// 1. Each rig of the folder: its bones, slots and moves, and the pictures that it shows by itself.
// 2. What people wear, and the bodies below: an atlas and a list of slots for each, cut out in the
//    frames of the slots of the people's rig. So every part fits every other one and every pose.
// All pictures are written as atlases to the build folder, and rendered from there.

namespace game {
namespace {

namespace fs = std::filesystem;

struct BoneSource {
    std::string name;
    std::string parent;
    /// The position of the joint in the drawing.
    std::array<float, 2> at{};
    FIELDS(BoneSource, name, parent, at)
};

struct SlotSource {
    std::string name;
    /// `bone` and `frame` default to those of the previous slot.
    std::string bone;
    std::vector<float> frame;
    bool dressed = false;
    /// The pictures that the slot can show; the first is shown at rest. Defaults to the slot's name.
    std::vector<std::string> pictures;
    bool hidden = false;
    FIELDS(SlotSource, name, bone, frame, dressed, pictures, hidden)
};

struct RigSource {
    float scale = 0.01f;
    std::vector<BoneSource> bones;
    std::vector<Limb> limbs;
    std::vector<SlotSource> slots;
    FIELDS(RigSource, scale, bones, limbs, slots)
};

/// A piece of clothing, a face, a haircut, or a body.
struct PartSource {
    std::string name;
    /// The file name without .svg. Defaults to the part's ID.
    std::string drawing;
    /// The value of each var(--name) in the drawing.
    std::map<std::string, std::string> colors;
    AvatarGender gender = AvatarGender::ALL;
    bool hidesHair = false;
    AvatarWeaponType weapon = AvatarWeaponType::A;
    FIELDS(PartSource, name, drawing, colors, gender, hidesHair, weapon)
};

struct Kind {
    std::string_view folder;
    std::string_view word;
};

/// The folder of each kind of part, and the name of its atlases.
constexpr Kind kinds[] = {{"Hairstyles", "hairstyle"}, {"Hats", "hat"},          {"Faces", "face"},
                          {"Clothes", "clothes"},      {"Trousers", "trousers"}, {"Weapons", "weapon"}};

template <class T> T Read(const Source& source) {
    T value{};
    try {
        const StrictReading strict;
        ValueOps<T>::Read(value, ToJson(source));
    } catch (const JsonError& error) {
        source.Fail(error);
    }
    return value;
}

/// The position of each bone's joint in the drawing.
using Joints = std::map<std::string, std::array<float, 2>>;

class FigureCompiler {
public:
    FigureCompiler(const fs::path& content, const fs::path& build, Package& package)
        : content_(content), drawings_(build / "figures"), package_(package),
          look_(Source::Read(content / "look.yaml", content.filename() / "look.yaml")),
          pictures_(look_, package, problems_, build / "rendered") {}

    void Make() {
        const fs::path figures = content_ / "figures";
        std::vector<fs::path> rigs;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(figures))
            if (entry.path().string().ends_with(".rig.yaml")) rigs.push_back(entry.path());
        std::ranges::sort(rigs);
        for (const fs::path& rig : rigs) problems_.Guard([&] { MakeRig(rig); });
        if (fs::exists(figures / "Players")) MakeParts(figures / "Players");
        pictures_.Build();

        std::string all;
        for (const std::string& problem : problems_.All()) all += (all.empty() ? "" : "\n") + problem;
        if (!all.empty()) throw std::runtime_error(all);
    }

private:
    Source ReadSource(const fs::path& file) const {
        return Source::Read(file, (content_.filename() / file.lexically_relative(content_)).generic_string());
    }

    /// figures/Monsters/Ghost is loaded as Rigs/Monsters/Ghost.
    std::string PackagePath(const fs::path& file) const {
        return "Rigs/" + file.lexically_relative(content_ / "figures").generic_string();
    }

    void AddAtlas(const std::string& path, const std::string& svg) {
        const fs::path file = drawings_ / (path + ".atlas.svg");
        fs::create_directories(file.parent_path());
        WriteWhole(file, svg);
        pictures_.Add(file, file.string(), path + ".atlas");
    }

    // Rigs

    void MakeRig(const fs::path& file) {
        const Source source = ReadSource(file);
        const RigSource written = Read<RigSource>(source);
        const fs::path base = file.parent_path() / file.stem().stem();
        const std::string path = PackagePath(base);

        Rig rig;
        rig.scale = written.scale;
        const Joints joints = AddBones(written, rig);
        std::vector<Drawing::Piece> pieces = AddSlots(written, joints, source, rig);
        if (!pieces.empty()) {
            rig.atlas = path;
            CutOut(base.string() + ".svg", std::move(pieces), path);
        }
        std::string json;
        try {
            AddMoves(ReadMoves(base), written.limbs, rig);
            json = ToJson(rig);
            CheckRepertoire(*Rig::Read(json), path);
        } catch (const JsonError& error) {
            throw std::runtime_error(base.string() + ": " + error.what());
        }
        package_.Write(path + ".rig", json);
    }

    /// Adds the bones, each relative to its parent. Returns the positions of their joints in the drawing.
    static Joints AddBones(const RigSource& written, Rig& rig) {
        Joints joints;
        for (const BoneSource& bone : written.bones) {
            const std::array<float, 2> from = joints[bone.parent];
            joints[bone.name] = bone.at;
            rig.bones.push_back(
                {.name = bone.name, .parent = bone.parent, .x = bone.at[0] - from[0], .y = from[1] - bone.at[1]});
        }
        return joints;
    }

    /// Adds the slots. Returns the pieces to cut out of the rig's own drawing.
    std::vector<Drawing::Piece> AddSlots(const RigSource& written, const Joints& joints, const Source& source,
                                         Rig& rig) {
        std::vector<Drawing::Piece> pieces;
        SlotSource above;
        for (SlotSource slot : written.slots) {
            if (slot.bone.empty()) slot.bone = above.bone;
            if (slot.frame.empty()) slot.frame = above.frame;
            if (slot.frame.size() != 4)
                source.Fail("the slot \"" + slot.name + "\" needs a frame: [left, top, width, height]");
            const auto joint = joints.find(slot.bone);
            if (joint == joints.end())
                source.Fail("the slot \"" + slot.name + "\" hangs on no bone: \"" + slot.bone + "\"");
            AddSlot(rig, slot, joint->second, pieces);
            if (slot.dressed) std::ranges::copy(slot.frame, frames_[slot.name].begin());
            above = slot;
        }
        return pieces;
    }

    void CutOut(const std::string& file, std::vector<Drawing::Piece> pieces, const std::string& path) {
        const Drawing drawing(ReadWhole(file));
        for (const Drawing::Piece& piece : pieces)
            if (!drawing.Has(piece.name)) throw std::runtime_error(file + ": there is no group \"" + piece.name + "\"");
        AddAtlas(path, drawing.CutOut(std::move(pieces)));
    }

    static void AddMoves(Moves moves, const std::vector<Limb>& limbs, Rig& rig) {
        const Animator animator(rig.bones, limbs, std::move(moves.poses));
        for (const auto& [name, move] : moves.moves) {
            try {
                rig.animations.push_back(animator.Animate(name, move));
            } catch (const JsonError& error) {
                throw error.Within(name);
            }
        }
        rig.aliases = std::move(moves.aliases);
    }

    static void AddSlot(Rig& rig, const SlotSource& slot, const std::array<float, 2>& joint,
                        std::vector<Drawing::Piece>& pieces) {
        Drawing::Frame frame{};
        std::ranges::copy(slot.frame, frame.begin());
        std::vector<std::string> names = slot.pictures;
        if (names.empty()) names.push_back(slot.name);

        RigSlot made;
        made.name = slot.name;
        made.bone = slot.bone;
        made.dressed = slot.dressed;
        for (const std::string& name : names) {
            const auto attachment = std::make_shared<Attachment>();
            attachment->x = frame[0] + frame[2] / 2 - joint[0];
            attachment->y = joint[1] - frame[1] - frame[3] / 2;
            attachment->width = frame[2];
            attachment->height = frame[3];
            made.attachments[name] = attachment;
            if (!slot.dressed && std::ranges::find(pieces, name, &Drawing::Piece::name) == pieces.end())
                pieces.push_back({name, frame});
        }
        if (!slot.dressed && !slot.hidden) made.attachment = names.front();
        rig.slots.push_back(std::move(made));
    }

    /// Reads a rig's moves from NAME.moves.yaml and from all files in the folder NAME.
    Moves ReadMoves(const fs::path& base) const {
        std::vector<fs::path> files;
        if (const fs::path one = base.string() + ".moves.yaml"; fs::exists(one)) files.push_back(one);
        if (fs::is_directory(base))
            for (const fs::directory_entry& entry : fs::directory_iterator(base)) files.push_back(entry.path());
        std::ranges::sort(files);
        Moves all;
        for (const fs::path& file : files) {
            Moves moves = Read<Moves>(ReadSource(file));
            all.poses.merge(moves.poses);
            all.moves.merge(moves.moves);
            all.aliases.merge(moves.aliases);
        }
        return all;
    }

    // Clothes, faces, hair and weapons

    void MakeParts(const fs::path& folder) {
        const Source catalogue = ReadSource(folder / "parts.yaml");
        for (const char* gender : {"Male", "Female"})
            if (const Source* skins = catalogue.Find("Skeletons"))
                for (const Source::Member& skin : skins->members)
                    problems_.Guard([&] {
                        MakePart({folder / "Skeletons/Body.svg", folder / "Skeletons" / (std::string(gender) + ".svg")},
                                 Read<PartSource>(skin.value), Format("Players/Skeletons/{0}/{1}/", gender, skin.name),
                                 "skeleton");
                    });
        for (const Kind& kind : kinds) problems_.Guard([&] { MakeKind(folder, kind, catalogue); });
    }

    void MakeKind(const fs::path& folder, const Kind& kind, const Source& catalogue) {
        JsonWriter list;
        list.BeginObject();
        list.Name("Dict");
        list.BeginObject();
        const std::string path = Format("Players/{0}/", kind.folder);
        if (const Source* parts = catalogue.Find(kind.folder))
            for (const auto& [id, place, value] : parts->members) {
                const PartSource part = Read<PartSource>(value);
                const std::string& drawing = part.drawing.empty() ? id : part.drawing;
                MakePart({folder / kind.folder / (drawing + ".svg")}, part, path + id + "/", kind.word);
                list.Name(id);
                ValueOps<AvatarResourceAttribute>::Write(
                    {id, part.name, part.gender, AvatarProfession::ALL, part.hidesHair, part.weapon}, list);
            }
        list.EndObject();
        list.EndObject();
        package_.Write("Rigs/" + path + "config.txt", list.Take());
    }

    /// Writes one part's atlas and the list of the slots that it fills. All use the rig's default placement.
    void MakePart(const std::vector<fs::path>& files, const PartSource& part, const std::string& path,
                  std::string_view word) {
        std::string svg;
        for (const fs::path& file : files) svg += ReadWhole(file);
        for (const auto& [name, color] : part.colors) svg = ReplaceAll(svg, "var(--" + name + ")", color);
        const Drawing drawing(std::move(svg));

        std::vector<Drawing::Piece> pieces;
        JsonWriter config;
        config.BeginObject();
        for (const std::string& piece : drawing.Pieces()) {
            const auto frame = frames_.find(piece);
            if (frame == frames_.end())
                throw std::runtime_error(files.back().string() + ": people have no slot \"" + piece + "\"");
            pieces.push_back({piece, frame->second});
            config.Name(piece);
            config.BeginObject();
            config.EndObject();
        }
        config.EndObject();
        package_.Write("Rigs/" + path + "config.txt", config.Take());
        AddAtlas(Format("Rigs/{0}{1}_Atlas", path, word), drawing.CutOut(std::move(pieces)));
    }

    fs::path content_;
    fs::path drawings_;
    Package& package_;
    Problems problems_;
    Look look_;
    Pictures pictures_;
    /// The frame to cut out of a part's drawing, for each slot that the game dresses.
    std::map<std::string, Drawing::Frame> frames_;
};

} // namespace

void MakeFigures(const fs::path& content, const fs::path& build, Package& package) {
    FigureCompiler(content, build, package).Make();
}

} // namespace game
