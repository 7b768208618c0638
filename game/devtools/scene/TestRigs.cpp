// The scripts of the scene TestRigs, which try out attachments, a rig as a widget, and the effect of a changed stat.

#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/RigGraphic.h"
#include "engine/ui/Text.h"
#include "game/characters/scene/AvatarControl.h"

#include <nlohmann/json.hpp>

#include <fstream>

namespace game {

/// Puts a region of the atlas on a slot, in the place of `attachment` and as large as the region times `stretch`.
static void Attach(RigPlayer& figure, std::string_view slot, const Atlas& atlas, const std::string& region,
                   Attachment attachment = {}, glm::vec2 stretch = glm::vec2(1)) {
    attachment.name = region;
    attachment.region = atlas.Find(region);
    attachment.width = attachment.region->size.x * figure.rig->scale * stretch.x;
    attachment.height = attachment.region->size.y * figure.rig->scale * stretch.y;
    attachment.UpdateCorners();
    figure.Pose().FindSlot(slot)->attachment = std::make_shared<Attachment>(std::move(attachment));
}

/// Loops the animation of the mouse button that came up in this frame. The left one wins.
static void PlayOnMouseRelease(RigPlayer& figure, const char* onLeft, const char* onRight) {
    const Interface& input = figure.GetWorld()->Get<Interface>();
    const bool left = input.KeyReleased(Key::MouseLeft);
    if (!left && !input.KeyReleased(Key::MouseRight)) return;
    figure.Track().Clear();
    figure.Track().Set(left ? onLeft : onRight, true);
}

/// Gives its figure a weapon from another atlas, and moves it in slow motion.
class SkeletalTest final : public Component {
public:
    FIELDS(SkeletalTest)

    /// Reads the test rig at scale 2, and returns whether it has its atlas and a bone "root".
    static bool SkeletonTest() {
        Json json = Json::parse(std::ifstream(Resources::Package() / "Rigs/SkeletalTest/Doll.rig"));
        json["scale"] = 2;
        const auto rig = Rig::Read(JsonText(json));
        return Resources::Load<Atlas>(rig->atlas) && std::ranges::count(rig->bones, "root", &RigBone::name) > 0;
    }

    void OnStarted() override {
        anim = Owner()->Get<RigPlayer>();
        anim->timeScale = 0.1f;
        skinAtlas = Resources::Load<Atlas>(anim->rig->atlas);
        clothesAtlas = Resources::Load<Atlas>("Rigs/Players/Clothes/Hoodie/clothes_Atlas");
        weaponAtlas = Resources::Load<Atlas>("Rigs/SkeletalTest/Weapon");
        Attach(*anim, "weapon", *weaponAtlas, "weapon");
    }

    void OnFrame(float) override { PlayOnMouseRelease(*anim, "moveup", "movedown"); }

private:
    Ref<RigPlayer> anim;
    std::shared_ptr<const Atlas> skinAtlas, clothesAtlas, weaponAtlas;
};

/// Replaces a leg of its figure by a picture from another atlas, in the same place.
class SkeletalTestNvzhujue final : public Component {
public:
    FIELDS(SkeletalTestNvzhujue)

    void OnStarted() override {
        anim = Owner()->Get<RigPlayer>();
        const auto atlas = Resources::Load<Atlas>("Rigs/SkeletalTest/nvzhujue001_Atlas");
        const Attachment& leg = *anim->Pose().FindSlot("rleg_down")->setup->Find("leg");
        Attach(*anim, "rleg_down", *atlas, "rleg_down_z", {.x = leg.x, .y = leg.y, .rotation = leg.rotation},
               {leg.scaleX, leg.scaleY});
    }

    void OnFrame(float) override { PlayOnMouseRelease(*anim, "Idle", "Run"); }

private:
    Ref<RigPlayer> anim;
};

/// Only finds the rig widget on its object.
class SkeletalUITest final : public Component {
public:
    Ref<RigGraphic> skeletonGraphic;

    FIELDS(SkeletalUITest)

    void OnCreated() override { skeletonGraphic = Owner()->Get<RigGraphic>(); }
};

/// Its button lets a picture pass over a figure, with the values that the scene sets.
class TweenGenericWayTest final : public Component {
public:
    FIELDS(TweenGenericWayTest, text, button, avatarControl, wavingTex, color, speedX, speedY, scale, beginDuration,
           middleDuration, endDuration, blend)

    /// Sets `v` to 0 and tweens it to 1, unless that tween is still running.
    void Test() {
        v = 0;
        if (std::exchange(isTweening_, true)) return;
        Tween::For(*this).To(v, 1, 1).Then([this] { isTweening_ = false; });
    }

    void OnStarted() override {
        button->clicked.Add(*this, [this] { OnButtonClick(); });
    }

private:
    void OnButtonClick() {
        avatarControl->StartPropEffect(wavingTex, color, blend, speedX, speedY, scale, beginDuration, middleDuration,
                                       endDuration, nullptr);
    }

    Ref<Text> text;
    Ref<Button> button;
    Ref<AvatarControl> avatarControl;
    std::shared_ptr<const Texture> wavingTex;
    Color color;
    float speedX = 0, speedY = 0, scale = 10, blend = 1;
    float beginDuration = 0.2f, middleDuration = 0.6f, endDuration = 0.2f;
    float v = 0;
    bool isTweening_ = false;
};

REGISTER_COMPONENTS(SkeletalTest, SkeletalTestNvzhujue, SkeletalUITest, TweenGenericWayTest)

} // namespace game
