/*
 * Paints the current pose of a RigPlayer by turning each slot that has a picture into one quad on
 * a layer of its texture. Without a player, nothing is drawn.
 */
#include "engine/ui/RigGraphic.h"

#include "engine/motion/RigPlayer.h"
#include "engine/scene/Object.h"

namespace engine {

std::shared_ptr<const Sprite> RigGraphic::PictureOf(const Attachment& attachment, const std::string& atlas) {
    if (attachment.region) return attachment.region;
    // The atlas is loaded only once an attachment without its own region needs it, and then kept.
    if (!atlas_) atlas_ = Resources::Load<Atlas>(atlas);
    return atlas_ ? atlas_->Find(attachment.name) : nullptr;
}

void RigGraphic::Draw(const Look& look) {
    RigPlayer* player = Owner()->Get<RigPlayer>();
    if (!player) return;
    const RigPose& pose = player->Pose();
    const glm::vec2 feet(look.size.x / 2, 0), stretch(pose.FlipX ? -scale : scale, scale);
    const Color tint = look.color.WithAlpha(look.color.a * look.opacity);

    for (const RigPose::Slot& slot : pose.slots) {
        const auto sprite = slot.attachment ? PictureOf(*slot.attachment, pose.GetRig()->atlas) : nullptr;
        if (!sprite || !sprite->texture) continue;
        PaintedQuad quad{pose.Corners(slot), sprite->region, slot.color * slot.attachment->color * tint};
        // At scale 100 in a rectangle 200 wide, corner (0.5, 1) lands at (150, 100), or at (50,
        // 100) when flipped.
        for (glm::vec2& corner : quad.corners) corner = feet + corner * stretch;
        AddLayer(sprite->texture.get()).push_back(quad);
    }
}

} // namespace engine
