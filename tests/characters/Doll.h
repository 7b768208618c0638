/*
 * Puts a figure with a rig and an AvatarControl into a World, and writes the files they need to a
 * folder on which Resources is opened. The constructor prepares the body; a test then calls Add
 * for each part it wants, which draws an atlas and enters matching transforms, and sets the part's
 * path in the avatar's data before ResetAvatar. Avatar and Doll share one transforms object, so
 * parts added later still reach the avatar.
 */
#pragma once

#include "engine/base/Crypto.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "game/characters/scene/AvatarControl.h"
#include "tests/base/TestFolder.h"

#include <nlohmann/json.hpp>

#include <fstream>

// For tests: a figure with all the slots of people, and a package of its own to dress it from.

namespace game {

class Doll {
public:
    Doll() {
        Resources::Open(folder.Path());
        // The one picture that every atlas from Draw names as its texture.
        Write("dot.png",
              *FromBase64("iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAAD0lEQVR4nGP4z8DwHwgbABB5A359Y87XAA"
                          "AAAElFTkSuQmCC"));
        RigPlayer& player = world.Create("skeleton", &figure).Add<RigPlayer>();
        player.rig = MakeRig();
        avatar = &figure.Add<AvatarControl>();
        avatar->config = transforms;
        avatar->data.Skeleton.Path = "Male/White/skeleton";
        Draw("Male/White/skeleton", body);
        // The key joins with an underscore what the path separates with a slash.
        transforms->Skeletons.Dict["Male_White"] = Fill(body);
    }
    // Runs before the members are destroyed, so Resources lets go of the folder while it still
    // exists.
    ~Doll() { Resources::Open({}); }

    void Write(const std::string& name, std::string_view bytes) const {
        const std::filesystem::path file = folder.Path() / name;
        std::filesystem::create_directories(file.parent_path());
        // The stream is a temporary, so the file is closed, and complete on disk, when Write
        // returns.
        std::ofstream(file, std::ios::binary) << bytes;
    }

    /// Writes an atlas with a picture for each of these slots.
    void Draw(const std::string& path, const std::vector<std::string>& slots) const {
        // Starts as an object because a default Json would be written as null if there were no
        // slots.
        Json sprites = Json::object();
        for (const std::string& slot : slots) sprites[slot] = {{"size", {30, 20}}};
        Write(path + "_Atlas.atlas", Json{{"texture", "dot"}, {"sprites", sprites}}.dump());
    }

    static AvatarAttachmentTransforms Fill(const std::vector<std::string>& slots) {
        AvatarAttachmentTransforms filled;
        // Indexing alone creates the entry, with a transform in which nothing is set.
        for (const std::string& slot : slots) filled.Dict[slot];
        return filled;
    }

    /// Adds an avatar part that fills these slots.
    void Add(AvatarAttachmentTransformsConfig& kind, const std::string& id, const std::string& word,
             const std::vector<std::string>& slots) const {
        // For id Calm and word face this writes parts/Calm/face_Atlas.atlas, while the avatar's
        // data is given only parts/Calm/.
        Draw("parts/" + id + "/" + word, slots);
        kind.Dict[id] = Fill(slots);
    }

    const std::vector<std::string> body = {"head",      "neck",    "body",    "larm_up",   "rarm_up",   "larm_down",
                                           "rarm_down", "lleg_up", "rleg_up", "lleg_down", "rleg_down", "lshoot",
                                           "rshoot",    "hip",     "lhand",   "rhand"};
    // Tests that list what is worn compare text in this order, so moving a name changes what they
    // must expect.
    const std::vector<std::string> worn = {"face",
                                           "hair_front",
                                           "hair_back",
                                           "hat",
                                           "body_clothes",
                                           "neck_clothes",
                                           "larm_up_clothes",
                                           "larm_down_clothes",
                                           "rarm_up_clothes",
                                           "rarm_down_clothes",
                                           "hip_clothes",
                                           "lleg_up_clothes",
                                           "lleg_down_clothes",
                                           "rleg_up_clothes",
                                           "rleg_down_clothes",
                                           "lshoot_clothes",
                                           "rshoot_clothes",
                                           "lglove",
                                           "rglove",
                                           "dagger",
                                           "tachi"};

    // The order of these members matters: figure is created by world, so world has to come first,
    // and it is destroyed before folder.
    TestFolder folder;
    World world;
    Object& figure = world.Create("figure");
    AvatarControl* avatar = nullptr;
    std::shared_ptr<AvatarAttachmentTransformsConfigs> transforms =
        std::make_shared<AvatarAttachmentTransformsConfigs>();

private:
    // Reads body and worn, so it can only run once both are initialized, as they are in the
    // constructor's body.
    std::shared_ptr<const Rig> MakeRig() const {
        Json slots = Json::array();
        for (const auto* names : {&body, &worn})
            for (const std::string& name : *names)
                slots.push_back({{"name", name},
                                 {"bone", "root"},
                                 {"dressed", true},
                                 {"attachments", {{name, {{"x", 8}, {"y", 6}, {"scaleX", 2}}}}}});
        // Tests rely on these times: begin comes 0.2 seconds into strike, and both animations last
        // 0.5.
        const Json animations = {
            {{"name", "strike"}, {"length", 0.5}, {"events", {{{"time", 0.2}, {"name", "begin"}}}}},
            {{"name", "hit"}, {"length", 0.5}}};
        // The scale halves positions and picture sizes, so y 6 becomes 3, but leaves scaleX at 2.
        return Rig::Read(
            Json{{"scale", 0.5}, {"bones", {{{"name", "root"}}}}, {"slots", slots}, {"animations", animations}}.dump());
    }
};

} // namespace game
