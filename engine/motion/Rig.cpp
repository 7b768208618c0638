/*
 * Parses a rig, checks it, and replaces names by indices and pointers, so that playback needs no
 * lookups by name for them. Read depends on its order of steps: slots and animations look up
 * bones, animations look up the attachments that LinkSlots completes, and aliases look up
 * animations. Scaling comes last and changes the linked data in place. A name that can't be
 * resolved raises a JsonError with the path of the faulty element, and no rig is returned.
 */
#include "engine/motion/Rig.h"

#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Returns the first match, so a later element of the same name is never found, and -1 if there is
// none.
template <class List> int IndexByName(const List& list, std::string_view name) {
    for (std::size_t i = 0; i < list.size(); ++i)
        if (list[i].name == name) return static_cast<int>(i);
    return -1;
}

/// Runs a check on each element of a list, and adds the element's path to the error if it fails.
template <class List, class Check> void CheckEach(List& list, std::string_view place, Check check) {
    for (std::size_t i = 0; i < list.size(); ++i) {
        try {
            check(list[i]);
        } catch (const JsonError& error) {
            // The path grows from the inside outwards, so the index is added before the name of
            // the list.
            throw error.Within(std::to_string(i)).Within(place);
        }
    }
}

template <class Keys, class Check> void CheckEachKey(Keys& keys, std::string_view place, Check check) {
    for (auto& [name, value] : keys) {
        try {
            check(name, value);
        } catch (const JsonError& error) {
            throw error.Within(name).Within(place);
        }
    }
}

// Turns the -1 of a failed search into an error, so that the indices stored in the rig are valid.
int Existing(int index, const char* kind, const std::string& name) {
    if (index < 0) throw JsonError("there is no " + std::string(kind) + " \"" + name + "\"");
    return index;
}

float LengthOf(const RigAnimation& animation) {
    float length = animation.events.empty() ? 0 : animation.events.back().time;
    for (const auto& [name, keys] : animation.bones)
        length = std::max(length, LongestOf({&keys.x, &keys.y, &keys.rotation, &keys.scaleX, &keys.scaleY}));
    for (const auto& [name, keys] : animation.slots)
        length =
            std::max({length, keys.attachment.Length(), LongestOf({&keys.red, &keys.green, &keys.blue, &keys.alpha})});
    return length;
}

// Scales the values of the keys and leaves their times alone.
void Scale(Curve& curve, float scale) {
    for (Curve::Key& key : curve.keys) key.value *= scale;
}

} // namespace

void Attachment::UpdateCorners() {
    const float angle = glm::radians(rotation);
    // `right` and `up` reach from the middle to the edges, turned by the rotation. A picture of 4
    // by 2 at the origin, turned by 90 degrees, has right = (0, 2) and up = (-1, 0), so its first
    // corner is (1, -2). The corners run from bottom left over top left and top right to bottom
    // right, as seen before the turn. A negative scale mirrors the picture.
    const glm::vec2 right = glm::vec2(std::cos(angle), std::sin(angle)) * (width * scaleX / 2);
    const glm::vec2 up = glm::vec2(-std::sin(angle), std::cos(angle)) * (height * scaleY / 2);
    const glm::vec2 middle(x, y);
    corners = {middle - right - up, middle - right + up, middle + right + up, middle + right - up};
}

std::shared_ptr<const Attachment> RigSlot::Find(const std::string& name) const {
    const auto found = attachments.find(name);
    return found == attachments.end() ? nullptr : found->second;
}

std::shared_ptr<const Rig> Rig::Read(std::string_view json) {
    const auto rig = std::make_shared<Rig>();
    FromJson(json, *rig);
    rig->LinkBones();
    rig->LinkSlots();
    CheckEach(rig->animations, "animations", [&](RigAnimation& animation) { rig->LinkAnimation(animation); });
    rig->CheckAliases();
    rig->ScaleLengths();
    return rig;
}

void Rig::LinkBones() {
    CheckEach(bones, "bones", [&](RigBone& bone) {
        if (bone.parent.empty()) return;
        bone.parentIndex = Existing(FindBone(bone.parent), "bone", bone.parent);
        // Parents come before their children, so one pass in list order meets each parent first.
        // This also rules out cycles, and a bone that names itself.
        if (&bones[bone.parentIndex] >= &bone) throw JsonError("a bone stands below its parent in the list");
    });
}

void Rig::LinkSlots() {
    CheckEach(slots, "slots", [&](RigSlot& slot) {
        slot.boneIndex = Existing(FindBone(slot.bone), "bone", slot.bone);
        // A dressed slot gets an attachment under its own name even if the file lists none; one
        // that is listed is kept. The new entry is null until the loop below fills it.
        if (slot.dressed) slot.attachments.try_emplace(slot.name);
        for (auto& [name, attachment] : slot.attachments) {
            if (!attachment) attachment = std::make_shared<Attachment>();
            attachment->name = name;
        }
        // An empty name means that the slot starts with no attachment. The check follows the loop,
        // so the slot may also name the entry that was just added.
        if (!slot.attachment.empty() && !slot.Find(slot.attachment))
            throw JsonError("the slot has no attachment \"" + slot.attachment + "\"");
    });
}

void Rig::LinkAnimation(RigAnimation& animation) {
    CheckEachKey(animation.bones, "bones",
                 [&](const std::string& name, BoneKeys& keys) { keys.bone = Existing(FindBone(name), "bone", name); });
    CheckEachKey(animation.slots, "slots", [&](const std::string& name, SlotKeys& keys) {
        keys.slot = Existing(FindSlot(name), "slot", name);
        const RigSlot& slot = slots[keys.slot];
        if (slot.dressed && !keys.attachment.keys.empty())
            throw JsonError("the slot is dressed by the game, so an animation can't change its attachment");
        for (const auto& key : keys.attachment.keys) {
            const auto attachment = slot.Find(key.value);
            if (!attachment && !key.value.empty()) throw JsonError("the slot has no attachment \"" + key.value + "\"");
            // An empty name is stored as null, which hides the attachment from that key on. The
            // pointer shares the slot's attachment, so ScaleLengths reaches it as well.
            keys.attachments.keys.push_back({key.time, attachment});
        }
    });
    // LengthOf takes the last event for the latest one, so the events are sorted first. Those of
    // equal time keep their written order.
    std::stable_sort(animation.events.begin(), animation.events.end(),
                     [](const RigEvent& a, const RigEvent& b) { return a.time < b.time; });
    const float needed = LengthOf(animation);
    if (animation.length == 0) animation.length = needed;
    if (animation.length < needed)
        throw JsonError("the animation is shorter than its keys and events").Within("length");
}

void Rig::CheckAliases() const {
    // An alias has to name an animation and not another alias, because FindAnimation follows a
    // single step.
    for (const auto& [alias, name] : aliases)
        if (IndexByName(animations, name) < 0)
            throw JsonError("there is no animation \"" + name + "\"").Within(alias).Within("aliases");
}

// Must run once per rig, since a second run would apply the scale again. With a scale of 0.01, a
// bone at x = 50 moves to 0.5.
void Rig::ScaleLengths() {
    for (RigBone& bone : bones) {
        bone.x *= scale;
        bone.y *= scale;
    }
    for (RigSlot& slot : slots)
        for (auto& [name, attachment] : slot.attachments) {
            for (float* length : {&attachment->x, &attachment->y, &attachment->width, &attachment->height})
                *length *= scale;
            // The corners are derived from the lengths, so they are computed after scaling.
            attachment->UpdateCorners();
        }
    for (RigAnimation& animation : animations)
        for (auto& [name, keys] : animation.bones) {
            // Rotations and scale factors aren't lengths, so their keys stay as written.
            Scale(keys.x, scale);
            Scale(keys.y, scale);
        }
}

int Rig::FindBone(std::string_view name) const {
    return IndexByName(bones, name);
}

int Rig::FindSlot(std::string_view name) const {
    return IndexByName(slots, name);
}

const RigAnimation* Rig::FindAnimation(const std::string& name) const {
    // An alias takes precedence over an animation of the same name.
    const auto alias = aliases.find(name);
    const int index = IndexByName(animations, alias == aliases.end() ? name : alias->second);
    // The pointer leads into the rig's own list, so it is valid no longer than the rig.
    return index < 0 ? nullptr : &animations[index];
}

std::shared_ptr<const Rig> ResourceKind<Rig>::Read(std::string_view, std::string_view bytes) {
    return Rig::Read(bytes);
}

} // namespace engine
