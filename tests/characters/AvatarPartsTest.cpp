/*
 * Checks how the configuration files of avatar parts are read: first single lists of slot
 * transforms, then whole catalogues and the transforms that belong to them. Each test writes its
 * files through a Doll and loads them by paths relative to its folder.
 */
#include "tests/characters/Doll.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace game {
namespace {

TEST(AvatarParts, ReadsTheListsOfSlots) {
    const Doll doll;
    // In the last column, empty braces mean that loading must fail, and a second pair inside them
    // means a transform with nothing set. Keys match in either case, unknown ones are ignored, and
    // a number may come as text, but one bad entry spoils the whole file.
    const struct {
        const char *text, *slot;
        std::optional<AvatarAttachmentTransform> read;
    } cases[] = {
        {R"({"hat": {"x": 2, "ScaleY": 0.5, "size": 9}})", "hat", {{.X = 2.0f, .ScaleY = 0.5f}}},
        {R"({"hat": {}})", "hat", {{}}},
        {R"({"hat": 5})", "hat", {{}}},
        {R"({"hat": {"X": 2, "x": "3"}})", "hat", {{.X = 3.0f}}},
        {R"({"hat": {}, "face": [1]})", "hat", {}},
        {R"({"hat": {"Rotation": "left"}})", "hat", {}},
        {R"({"hat")", "hat", {}},
    };
    for (int i = 0; const auto& c : cases) {
        const std::string path = "config" + std::to_string(i++);
        doll.Write(path + ".txt", c.text);
        const auto loaded = AvatarAttachmentTransforms::LoadFromFile(path);
        ASSERT_EQ(loaded.has_value(), c.read.has_value()) << c.text;
        // A load that was expected to fail has no transform to compare.
        if (!loaded) continue;
        const AvatarAttachmentTransform& read = *loaded->Find(c.slot);
        EXPECT_EQ(std::tie(read.X, read.Y, read.ScaleX, read.ScaleY, read.Rotation),
                  std::tie(c.read->X, c.read->Y, c.read->ScaleX, c.read->ScaleY, c.read->Rotation))
            << c.text;
    }
}

TEST(AvatarParts, KeepTheOrderOfTheirCatalogueAndOneGenderWithoutTheOther) {
    const Doll doll;
    // Weapons is left out on purpose, so the first Load has to fail.
    for (const char* kind : {"Hairstyles", "Hats", "Faces", "Clothes", "Trousers"})
        doll.Write(Format("Rigs/Players/{0}/config.txt", kind), R"({"Dict": {}})");
    AvatarResourceConfigs catalogues;
    EXPECT_FALSE(catalogues.Load());

    Resources::Open(doll.folder.Path());
    doll.Write("Rigs/Players/Hats/config.txt", R"({"Dict": {"Pot": {"HatHidesHair": true}, "Cap": {"Gender": 2}}})");
    doll.Write("Rigs/Players/Weapons/config.txt", R"({"Dict": {}})");
    ASSERT_TRUE(catalogues.Load());
    ASSERT_EQ(catalogues.Hats.Dict.size(), 2u);
    // Pot stands first in the file although Cap sorts before it, which shows that the file's order
    // is kept.
    EXPECT_EQ(catalogues.Hats.Dict[0].ID, "Pot");
    EXPECT_EQ(catalogues.Hats.Dict[1].Gender, AvatarGender::FEMALE);
    EXPECT_TRUE(catalogues.HidesHair("Rigs/Players/Hats/Pot/"));
    EXPECT_FALSE(catalogues.HidesHair("Rigs/Players/Hats/Cap/"));
    EXPECT_FALSE(catalogues.HidesHair("None"));

    AvatarAttachmentTransformsConfigs transforms;
    EXPECT_FALSE(transforms.Load(catalogues));
    Resources::Open(doll.folder.Path());
    // The other catalogues are empty and need no files. Of the female skeletons only White is
    // written.
    for (const char* part : {"Hats/Pot", "Hats/Cap", "Skeletons/Male/White", "Skeletons/Male/Yellow",
                             "Skeletons/Male/Black", "Skeletons/Female/White"})
        doll.Write(Format("Rigs/Players/{0}/config.txt", part), "{}");
    ASSERT_TRUE(transforms.Load(catalogues));
    EXPECT_TRUE(transforms.Hat.Find("Cap"));
    EXPECT_TRUE(transforms.Skeletons.Find("Male_Black"));
    // The incomplete female set is left out altogether, even White, but doesn't make Load fail.
    EXPECT_FALSE(transforms.Skeletons.Find("Female_White"));
}

} // namespace
} // namespace game
