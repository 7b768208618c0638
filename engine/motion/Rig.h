#pragma once

#include "engine/base/Color.h"
#include "engine/motion/Curve.h"
#include "engine/resources/Resources.h"

#include <glm/vec2.hpp>

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

// A rig is what all figures of one kind share: bones, slots in which pictures hang on the bones, and
// animations that move them. It is loaded once and never changed; what one figure shows and does is
// its RigPose and its RigTrack.
//
// Written by hand it looks like this. Whatever has its default is left out.
//
//     scale: 0.01                      # from pixels, in which all lengths are given, to units of the world
//     atlas: Rigs/Ghost/Ghost          # where the pictures are that the slots show by themselves
//     bones:                           # parents first
//       - {name: root}
//       - {name: body, parent: root, y: 60}
//       - {name: arm, parent: body, x: -20, y: 30, rotation: 15}
//     slots:                           # from the back to the front
//       - name: sleeve
//         bone: arm
//         dressed: true                # gets its picture from the game, so no animation may change it
//         attachments: {sleeve: {y: -12, width: 30, height: 40}}
//       - name: eye
//         bone: body
//         attachment: open             # what it shows at rest; nothing if left out
//         attachments: {open: {x: 5, y: 20}, shut: {x: 5, y: 18}}
//     animations:
//       - name: idle
//         bones:                       # keys are added to the bone's place at rest; scales multiply it
//           body: {y: [[0, 0], [1, 4], [2, 0]], scaleY: [[0, 1], [1, 1.03], [2, 1]]}
//           arm: {rotation: [[0, -3], [1, 3], [2, -3]]}
//         slots:
//           eye: {attachment: [[0, open], [1.8, shut], [1.9, open]], alpha: [[0, 1]]}
//       - name: attack_p01
//         length: 0.5
//         events: [{time: 0.2, name: begin, number: 0}, {time: 0.4, name: end}]
//     aliases: {attack_p02: attack_p01}  # plays the one, and reports the name that was asked for
//
// x grows to the right and y upward; angles are degrees, counter-clockwise. Figures face left.

namespace engine {

struct Sprite;

/// A picture attached to a bone.
struct Attachment {
    /// The picture's centre, relative to the bone.
    float x = 0;
    float y = 0;
    float rotation = 0;
    float scaleX = 1;
    float scaleY = 1;
    /// 0 means the picture's own size, which the content build fills in.
    float width = 0;
    float height = 0;
    FIELDS(Attachment, x, y, rotation, scaleX, scaleY, width, height)

    std::string name;
    Color color;
    /// The sprite that code has attached. Null for the rig's own attachments, which are looked up by name in its atlas.
    std::shared_ptr<const Sprite> region;
    /// In the bone's space: bottom left, top left, top right, bottom right.
    std::array<glm::vec2, 4> corners{};

    /// Recomputes the corners. Call it after changing the fields above.
    void UpdateCorners();
};

struct RigBone {
    std::string name;
    std::string parent;
    float x = 0;
    float y = 0;
    float rotation = 0;
    float scaleX = 1;
    float scaleY = 1;
    FIELDS(RigBone, name, parent, x, y, rotation, scaleX, scaleY)

    /// -1 for a root bone.
    int parentIndex = -1;
};

struct RigSlot {
    std::string name;
    std::string bone;
    /// Red, green, blue and opacity, from 0 to 1.
    std::array<float, 4> color{1, 1, 1, 1};
    std::array<float, 3> dark{0, 0, 0};
    std::string attachment;
    bool dressed = false;
    std::map<std::string, std::shared_ptr<Attachment>> attachments;
    FIELDS(RigSlot, name, bone, color, dark, attachment, dressed, attachments)

    int boneIndex = -1;

    /// Returns null if the slot has no attachment of that name.
    std::shared_ptr<const Attachment> Find(const std::string& name) const;
    Color SetupColor() const { return {color[0], color[1], color[2], color[3]}; }
    Color SetupDark() const { return {dark[0], dark[1], dark[2]}; }
};

struct BoneKeys {
    Curve x;
    Curve y;
    Curve rotation;
    Curve scaleX;
    Curve scaleY;
    FIELDS(BoneKeys, x, y, rotation, scaleX, scaleY)

    int bone = -1;
};

struct SlotKeys {
    /// Attachment names. An empty name hides the slot.
    Steps<std::string> attachment;
    Curve red;
    Curve green;
    Curve blue;
    Curve alpha;
    FIELDS(SlotKeys, attachment, red, green, blue, alpha)

    int slot = -1;
    /// The same keys, resolved to attachments.
    Steps<std::shared_ptr<const Attachment>> attachments;
};

struct RigEvent {
    float time = 0;
    std::string name;
    int number = 0;
    FIELDS(RigEvent, time, name, number)
};

struct RigAnimation {
    std::string name;
    /// 0 means the time of the last key or event.
    float length = 0;
    std::map<std::string, BoneKeys> bones;
    std::map<std::string, SlotKeys> slots;
    /// In order of time.
    std::vector<RigEvent> events;
    FIELDS(RigAnimation, name, length, bones, slots, events)
};

class Rig {
public:
    float scale = 1;
    std::string atlas;
    std::vector<RigBone> bones;
    std::vector<RigSlot> slots;
    std::vector<RigAnimation> animations;
    std::map<std::string, std::string> aliases;
    FIELDS(Rig, scale, atlas, bones, slots, animations, aliases)

    /// Parses the format above as JSON, checks it, and turns its lengths into units of the world. Throws JsonError,
    /// which names the place of the mistake.
    static std::shared_ptr<const Rig> Read(std::string_view json);

    /// Returns the animation with that name or alias, or null.
    const RigAnimation* FindAnimation(const std::string& name) const;
    /// Returns -1 if there is no such slot.
    int FindSlot(std::string_view name) const;

private:
    void LinkBones();
    void LinkSlots();
    void LinkAnimation(RigAnimation& animation);
    void CheckAliases() const;
    void ScaleLengths();
    int FindBone(std::string_view name) const;
};

template <> struct ResourceKind<Rig> {
    static constexpr std::string_view kExtension = ".rig";
    static std::shared_ptr<const Rig> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
