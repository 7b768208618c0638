/*
 * Checks how an AvatarControl dresses its skeleton, and how its animations, skill effect and
 * colour effect behave over time. The first two tests share a fixture that adds a few parts to a
 * Doll; they set paths in the avatar's data, call ResetAvatar and read the outcome from the
 * skeleton's slots. The other two build a Doll of their own and move its world on with Frame.
 */
#include "engine/scene/ComponentType.h"
#include "engine/scene/Template.h"
#include "tests/characters/Doll.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace game {
namespace {

// Doll is a base, so its folder, rig and avatar are ready before the parts are added here, and the
// test bodies reach its members directly.
class Dressing : public testing::Test, protected Doll {
protected:
    Dressing() {
        Add(transforms->Faces, "Calm", "face", {"face"});
        Add(transforms->Hairstyles, "Bob", "hairstyle", {"hair_front", "hair_back"});
        Add(transforms->Hat, "Cap", "hat", {"hat"});
        Add(transforms->Clothes, "Vest", "clothes", {"body_clothes"});
        Add(transforms->Trousers, "Jeans", "trousers", {"hip_clothes"});
        Add(transforms->Weapons, "Fists", "weapon", {"lglove", "rglove", "dagger"});
        Add(transforms->Weapons, "Pole", "weapon", {"tachi"});
        // The path names only the folder, whose last part is the id given to Add. The tests below
        // never change these two paths.
        avatar->data.Face.Path = "parts/Calm/";
        avatar->data.Hairstyle.Path = "parts/Bob/";
    }

    // Follows the order of Doll's list of worn slots, so the expected strings must keep to it as
    // well.
    std::string Worn() const {
        std::string all;
        for (const std::string& slot : worn)
            if (avatar->skeleton->FindSlot(slot)->attachment) all += (all.empty() ? "" : " ") + slot;
        return all;
    }
};

TEST_F(Dressing, PutsEachPartWhereItBelongs) {
    // hidesHair counts only together with wearsHat: the third row loses its hair, the fourth keeps
    // it.
    const struct {
        const char *hat, *clothes, *trousers, *weapon;
        bool wearsHat, hidesHair, success;
        const char* worn;
    } cases[] = {
        {"", "", "", "", false, false, true, "face hair_front hair_back"},
        {"parts/Cap/", "", "", "", true, false, true, "face hair_front hair_back hat"},
        {"parts/Cap/", "", "", "", true, true, true, "face hat"},
        {"", "", "", "", false, true, true, "face hair_front hair_back"},
        {"None", "parts/Vest/", "parts/Jeans/", "parts/Fists/", false, false, true,
         "face hair_front hair_back body_clothes hip_clothes lglove rglove"},
        {"", "", "", "parts/Pole/", false, false, true, "face hair_front hair_back tachi"},
        // Parts after the one that is missing stay as they were.
        {"", "parts/Lost/", "", "", false, false, false, "face hair_front hair_back tachi"},
    };
    // One avatar goes through the rows in turn. The last row relies on that: its weapon path is
    // empty, and tachi is filled only because the row before put on the Pole.
    for (const auto& c : cases) {
        avatar->data.Hat.Path = c.hat;
        avatar->data.Clothes.Path = c.clothes;
        avatar->data.Trousers.Path = c.trousers;
        avatar->data.Weapon.Path = c.weapon;
        EXPECT_EQ(avatar->ResetAvatar(c.wearsHat, c.hidesHair, true), c.success) << c.worn;
        EXPECT_EQ(Worn(), c.worn);
    }
}

TEST_F(Dressing, TakesSkinTintAndPlaceFromTheLook) {
    transforms->Faces.Dict["Calm"].Dict["face"].X = 3;
    avatar->data.Face.G = 0.5f;
    ASSERT_TRUE(avatar->ResetAvatar(false, false, false));
    const RigPose::Slot& face = *avatar->skeleton->FindSlot("face");
    EXPECT_EQ(face.color, (Color{1, 0.5f, 1, 1}));
    // The look's X of 3 replaces the rig's 8, and the rig's scale of 0.5 turns it into 1.5.
    EXPECT_EQ(face.attachment->x, 1.5f);
    // No Y was set, so the rig's own 6 holds, halved to 3.
    EXPECT_EQ(face.attachment->y, 3);
    EXPECT_EQ(face.attachment->scaleX, 2);
    // The atlas gives a width of 30, which is halved too, while scaleX stays as the rig has it.
    EXPECT_EQ(face.attachment->width, 15);
    EXPECT_TRUE(avatar->skeleton->FindSlot("lshoot")->attachment);
    ASSERT_TRUE(avatar->ResetAvatar(false, false, true));
    EXPECT_FALSE(avatar->skeleton->FindSlot("lshoot")->attachment);

    // Doll provides an atlas and transforms for Male/White alone, so there is nothing to build
    // this body from.
    avatar->data.Skeleton.Path = "Female/White/skeleton";
    EXPECT_FALSE(avatar->ResetAvatar(false, false, true));
}

TEST(Avatar, ATraceFollowsWhateverAHandlerSetsInstead) {
    Doll doll;
    // The template below refers to RigPlayer by name, so the type is registered before
    // SetWeaponType asks for the template.
    ComponentTypes::Add<RigPlayer>();
    doll.Write("trace.rig", R"({"animations": [{"name": "strike", "length": 1}, {"name": "hit", "length": 1}]})");
    doll.Write("Blueprints/Character/Rigs/SkillEffects/EffectsB.template",
               Template::Pack(
                   {{"name", "EffectsB"}, {"components", {{{"class", "RigPlayer"}, {"fields", {{"rig", "trace"}}}}}}}));
    AvatarControl& avatar = *doll.avatar;
    avatar.SetWeaponType(AvatarWeaponType::B);
    ASSERT_TRUE(avatar.skillEffect);
    EXPECT_FALSE(avatar.skillEffect->Owner()->ActiveSelf());

    std::vector<std::string> told;
    avatar.animationState->started.Add([&](const auto& entry) {
        told.push_back("start " + entry.name);
        // Replaces strike from inside the notice of its own start, which is the case under test.
        if (entry.name == "strike") avatar.SetAnimation(0, "hit", false, true);
    });
    avatar.animationState->reached.Add([&](const auto&, const RigEvent& event) { told.push_back(event.name); });
    avatar.SetAnimation(0, "strike", false, true);
    doll.world.Frame(0.3f);
    // strike has an event, begin, at 0.2 seconds. The frame of 0.3 passes that time, so its
    // absence shows that strike no longer ran.
    EXPECT_THAT(told, ElementsAre("start strike", "start hit"));
    EXPECT_EQ(avatar.animationState->Current()->name, "hit");
    EXPECT_EQ(avatar.skillEffect->Track().Current()->name, "hit");
    EXPECT_TRUE(avatar.skillEffect->Owner()->ActiveSelf());

    avatar.StopAnimation();
    EXPECT_FALSE(avatar.animationState->Current());
    EXPECT_FALSE(avatar.skillEffect->Owner()->ActiveSelf());
}

TEST(Avatar, AnEffectPassesOverAndLeavesTheEliteLook) {
    Doll doll;
    AvatarControl& avatar = *doll.avatar;
    int completed = 0;
    avatar.SetIsEliteMonster(true);
    avatar.StartPropEffect(nullptr, AvatarControl::colors[1], 0.2f, 0, -75, 3, 0.1f, 0.4f, 0.2f, [&] { ++completed; });
    // The frames add up to 0.3, 0.6 and 0.8 seconds. The callback is still due at 0.6 and has run
    // exactly once by 0.8, when blend is 1.
    doll.world.Frame(0.3f);
    EXPECT_EQ(avatar.blend, 0.2f);
    doll.world.Frame(0.3f);
    EXPECT_EQ(completed, 0);
    doll.world.Frame(0.2f);
    EXPECT_EQ(avatar.blend, 1);
    EXPECT_EQ(completed, 1);
    EXPECT_TRUE(avatar.isEliteMonster);
}

} // namespace
} // namespace game
