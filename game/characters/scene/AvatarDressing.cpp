/*
 * Dresses a figure by replacing the attachments in the slots of its skeleton. ResetAvatar runs the
 * whole job: the body first, then hat, hairstyle, face, clothes, trousers and weapon. The first
 * step that fails ends it with false, and what the earlier steps changed stays changed. Each step
 * loads a part's atlas and its list of transforms, PutOn pairs the two by slot name, and Hang
 * builds the attachment.
 */
#include "engine/base/Log.h"
#include "game/characters/AvatarAtlasUtils.h"
#include "game/characters/scene/AvatarControl.h"
#include "game/records/GlobalDefinition.h"

// The figure's rig has a default attachment for every slot that clothes can fill. A part puts its own picture into that
// attachment, with the offset and rotation from the part's list of slots.

namespace game {

namespace {

using Names = std::string_view[];

// One name serves three lookups in PutOn: the slot of the skeleton, the region of the atlas and
// the entry in the list of transforms. A name changed here must change in all three.
constexpr Names kBody = {"head",    "neck",      "body",      "larm_up", "rarm_up", "larm_down", "rarm_down", "lleg_up",
                         "rleg_up", "lleg_down", "rleg_down", "lshoot",  "rshoot",  "hip",       "lhand",     "rhand"};
// A subset of kBody, without the hip. The trousers have slots of their own, so clearing these
// doesn't remove them.
constexpr Names kLegs = {"lleg_up", "rleg_up", "lleg_down", "rleg_down", "lshoot", "rshoot"};
constexpr Names kFace = {"face"};
constexpr Names kHat = {"hat"};
constexpr Names kHair = {"hair_front", "hair_back"};
constexpr Names kClothes = {"larm_up_clothes",   "larm_down_clothes", "rarm_up_clothes",
                            "rarm_down_clothes", "body_clothes",      "neck_clothes"};
constexpr Names kTrousers = {"hip_clothes",     "lleg_down_clothes", "rleg_up_clothes", "rleg_down_clothes",
                             "lleg_up_clothes", "lshoot_clothes",    "rshoot_clothes"};
// Every slot that one of the weapon kinds below can fill is in here, so clearing this list removes
// a weapon of any kind.
constexpr Names kWeapon = {"lglove", "rglove", "weapon_hand", "weapon_back", "dagger", "tachi"};
constexpr Names kGloves = {"lglove", "rglove"};
constexpr Names kDagger = {"dagger"};
constexpr Names kTachi = {"tachi"};

/// Returns a key such as "Female_White", from the gender and skin words anywhere in the path.
std::string SkeletonKey(std::string_view path) {
    const auto has = [&](std::string_view word) { return path.find(word) != path.npos; };
    // White is tried first, then yellow. A path with neither word counts as black, and one without
    // the female word as male.
    const char* skin = has(Path_White) ? Path_White : has(Path_Yellow) ? Path_Yellow : Path_Black;
    return (has(Path_Female) ? "Female_" : "Male_") + std::string(skin);
}

const AvatarAttachmentTransforms* FindListed(const AvatarAttachmentTransformsConfig& kind, const std::string& id) {
    const AvatarAttachmentTransforms* listed = kind.Find(id);
    if (!listed) Log::Error("A figure can't be dressed: nothing says which slots \"{0}\" fills", id);
    return listed;
}

/// Returns whether a body or a weapon has all of these slots, and logs an error if not.
bool Fills(const AvatarAttachmentTransforms& transforms, std::span<const std::string_view> slots) {
    // Stops at the first gap, so the log names one slot even if several are missing.
    for (const std::string_view slot : slots)
        if (!transforms.Find(slot)) {
            Log::Error("A figure can't be dressed: the slot \"{0}\" is missing in the list of a body or weapon", slot);
            return false;
        }
    return true;
}

} // namespace

bool AvatarControl::ResetAvatar(bool hat, bool hideHair, bool hideInvisibleSlots) {
    if (!config || !ResetSkeleton()) return false;
    // Has to follow ResetSkeleton, which puts the legs on again through kBody.
    if (hideInvisibleSlots) Clear(kLegs);
    Tint(kBody, data.Skeleton);
    Tint(kFace, data.Skeleton);

    if (!ResetPart(data.Hat, "hat", config->Hat, kHat)) return false;
    // The hat flag matters only here, together with hideHair: both must be true to empty the hair
    // slots. The hat's own picture depends on data.Hat alone.
    if (!ResetPart(data.Hairstyle, "hairstyle", config->Hairstyles, kHair, hat && hideHair)) return false;
    return ResetPart(data.Face, "face", config->Faces, kFace) &&
           ResetPart(data.Clothes, "clothes", config->Clothes, kClothes) &&
           ResetPart(data.Trousers, "trousers", config->Trousers, kTrousers) && ResetWeapon();
}

bool AvatarControl::ResetSkeleton() {
    // A figure can't do without a body, so an empty path fails here, while ResetPart accepts a
    // part that has no ID.
    if (Trim(data.Skeleton.Path).empty()) return false;
    const auto atlas = AvatarAtlasUtils::GetLoader(data.Skeleton.Path);
    const auto* transforms = FindListed(config->Skeletons, SkeletonKey(data.Skeleton.Path));
    if (!atlas || !transforms || !Fills(*transforms, kBody)) return false;
    PutOn(kBody, *atlas, *transforms);
    return true;
}

bool AvatarControl::ResetPart(const AvatarAttachmentAttribute& part, std::string_view word,
                              const AvatarAttachmentTransformsConfig& kind, Slots slots, bool hidden) {
    // No ID means that nothing is worn there: the slots are emptied and the step succeeds. A part
    // with an ID but without an atlas or a list fails instead, and its slots keep what they had.
    const std::optional<std::string> id = GetDictPathFromAvatarPath(part.Path);
    if (!id || hidden) {
        Clear(slots);
    } else {
        // The path is a folder with its final slash, so ".../" and "face" give ".../face".
        const auto atlas = AvatarAtlasUtils::GetLoader(part.Path + std::string(word));
        const auto* transforms = FindListed(kind, *id);
        if (!atlas || !transforms) return false;
        PutOn(slots, *atlas, *transforms);
    }
    Tint(slots, part);
    return true;
}

bool AvatarControl::ResetWeapon() {
    // PutOn touches only the slots of the new weapon's kind. Without this, gloves would stay on
    // the hands when a dagger replaces them.
    Clear(kWeapon);
    if (const std::optional<std::string> id = GetDictPathFromAvatarPath(data.Weapon.Path)) {
        const auto atlas = AvatarAtlasUtils::GetLoader(data.Weapon.Path + "weapon");
        const auto* transforms = FindListed(config->Weapons, *id);
        if (!atlas || !transforms) return false;
        // The atlas tells the kind: a region "lglove" means a pair of gloves, else "dagger" a
        // dagger, and anything else counts as a tachi. The cast gives both branches one type, as
        // the arrays differ in length.
        const Slots slots = atlas->Find("lglove") ? Slots(kGloves) : atlas->Find("dagger") ? kDagger : kTachi;
        if (!Fills(*transforms, slots)) return false;
        PutOn(slots, *atlas, *transforms);
    }
    Tint(kWeapon, data.Weapon);
    return true;
}

void AvatarControl::PutOn(Slots slots, const Atlas& atlas, const AvatarAttachmentTransforms& transforms) {
    for (const std::string_view name : slots) {
        RigPose::Slot* slot = skeleton->FindSlot(name);
        if (!slot) {
            Log::Warning("Slot [{0}] not found!", name);
            continue;
        }
        const auto region = atlas.Find(name);
        const AvatarAttachmentTransform* transform = transforms.Find(name);
        // A slot without a region or a transform is emptied, so that no picture of the former part
        // remains in it.
        slot->attachment = region && transform ? Hang(*slot->setup, region, *transform) : nullptr;
    }
}

std::shared_ptr<const Attachment> AvatarControl::Hang(const RigSlot& slot, std::shared_ptr<const Sprite> region,
                                                      const AvatarAttachmentTransform& transform) const {
    // Listed offsets and picture sizes are multiplied by the rig's scale. With a scale of 0.01, an
    // X of 50 becomes 0.5 and a picture 200 wide becomes 2.
    const float pixel = skeleton->GetRig()->scale;
    const auto attachment = std::make_shared<Attachment>();
    // Starts from a copy of the default attachment, so each value that the list leaves out keeps
    // the rig's setting, and the shared default itself isn't changed.
    if (const auto setup = slot.Find(slot.name)) *attachment = *setup;
    attachment->name = slot.name;
    if (transform.X) attachment->x = *transform.X * pixel;
    if (transform.Y) attachment->y = *transform.Y * pixel;
    attachment->rotation = transform.Rotation.value_or(attachment->rotation);
    attachment->scaleX = transform.ScaleX.value_or(attachment->scaleX);
    attachment->scaleY = transform.ScaleY.value_or(attachment->scaleY);
    attachment->width = region->size.x * pixel;
    attachment->height = region->size.y * pixel;
    // The move leaves region null, so its size has to be read before this.
    attachment->region = std::move(region);
    // Runs last, when position, rotation, scale and size have their final values.
    attachment->UpdateCorners();
    return attachment;
}

void AvatarControl::Clear(Slots slots) {
    for (const std::string_view name : slots)
        if (RigPose::Slot* slot = skeleton->FindSlot(name)) slot->attachment = nullptr;
}

void AvatarControl::Tint(Slots slots, const AvatarAttachmentAttribute& part) {
    // The colour belongs to the slot, not to the attachment, so it can be set on an empty slot
    // too.
    for (const std::string_view name : slots)
        if (RigPose::Slot* slot = skeleton->FindSlot(name)) slot->color = {part.R, part.G, part.B, part.A};
}

} // namespace game
