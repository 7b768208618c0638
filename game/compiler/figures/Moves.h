#pragma once

#include "engine/motion/Rig.h"
#include "game/records/Engine.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// Figures are animated by key poses and the times at which they are reached:
//
//     poses:
//       guard: {hip: [0, -6], body: 8, lhand: [-34, 52], rhand: [-20, 48]}
//       jab: {hip: [-14, -8], body: 20, lhand: [-78, 70], rhand: [-4, 40], rshoot: [8, 0]}
//     moves:
//       attack_p01:
//         poses: [[0, guard], [0.12, guard, {body: -6}], [0.2, jab], [0.3, jab], [0.5, guard]]
//         events: [{time: 0.2, name: begin}, {time: 0.45, name: end}]
//     aliases: {attack_p02: attack_p01}
//
// A pose lists how bones differ from the drawing; the other bones stay as drawn. A number rotates the bone, [x, y] or
// [x, y, rotation] also moves it, and {scaleY: 0.9} scales it. Poses can be combined, as in "crouch guard", where the
// first takes precedence. A map after the names overrides single bones.
//
// Arms and legs are posed by inverse kinematics. [x, y] is a hand's or foot's offset from its place in the drawing,
// whatever the body does, and its rotation is absolute. Without a rotation a hand follows its arm and a foot stays
// level. So feet stay in place while the body sways. A limb stretches if its target is out of reach.
//
// A hand can follow the other one, to hold the same weapon: `holds: {lhand: [rhand, -60, 0]}` keeps it at that offset
// from the other hand.
//
// A flash shows a picture briefly, such as the trail of a blow: `flashes: {trace: [[0.15, cut, -120, 140, 30]]}` shows
// the picture "cut" in the slot "trace" at 0.15 seconds, and moves the bone of the same name to that point and
// rotation.
//
// Effects are made of flights: `flights: [[0.1, 0.5, spark, [0, 150, 0.3], [80, 220, 0.5, 40]]]` shows the picture
// "spark" from 0.1 to 0.5 seconds, on a way through places that are [x, y, size] and perhaps a rotation, and lets it
// fade at the end. Between two places it starts fast and slows down; more than two are reached at even times. The first
// flight takes the slot and bone "piece1", the second "piece2", and so on.

namespace game {

struct PosedBone {
    float x = 0;
    float y = 0;
    std::optional<float> rotation;
    float scaleX = 1;
    float scaleY = 1;
    FIELDS(PosedBone, x, y, rotation, scaleX, scaleY)

    bool operator==(const PosedBone&) const = default;
};

/// The posed bones by name.
using FigurePose = std::map<std::string, PosedBone>;

struct PoseKey {
    float time = 0;
    std::string pose;
    FigurePose changes;

    bool operator==(const PoseKey&) const = default;
};

struct Flash {
    float time = 0;
    std::string picture;
    float x = 0;
    float y = 0;
    float rotation = 0;

    bool operator==(const Flash&) const = default;
};

struct Flight {
    struct Place {
        float x = 0;
        float y = 0;
        float size = 1;
        float rotation = 0;

        bool operator==(const Place&) const = default;
    };

    float begin = 0;
    float end = 0;
    std::string picture;
    std::vector<Place> way;

    bool operator==(const Flight&) const = default;
};

struct Hold {
    std::string bone;
    float x = 0;
    float y = 0;

    bool operator==(const Hold&) const = default;
};

} // namespace game

template <> struct engine::ValueOps<game::PosedBone> { static void Read(game::PosedBone& bone, const Json& from); };

template <> struct engine::ValueOps<game::PoseKey> { static void Read(game::PoseKey& key, const Json& from); };

template <> struct engine::ValueOps<game::Flash> { static void Read(game::Flash& flash, const Json& from); };

template <> struct engine::ValueOps<game::Flight> { static void Read(game::Flight& flight, const Json& from); };

template <> struct engine::ValueOps<game::Hold> { static void Read(game::Hold& hold, const Json& from); };

namespace game {

/// An arm or a leg, named by the bone at its end. The two bones above that one bend.
struct Limb {
    std::string end;
    bool foot = false;
    FIELDS(Limb, end, foot)
};

struct Move {
    std::vector<PoseKey> poses;
    float length = 0;
    std::map<std::string, Hold> holds;
    std::map<std::string, std::vector<Flash>> flashes;
    std::vector<Flight> flights;
    std::map<std::string, SlotKeys> slots;
    std::vector<RigEvent> events;
    FIELDS(Move, poses, length, holds, flashes, flights, slots, events)
};

struct Moves {
    std::map<std::string, FigurePose> poses;
    std::map<std::string, Move> moves;
    std::map<std::string, std::string> aliases;
    FIELDS(Moves, poses, moves, aliases)
};

/// Turns moves into the animations of a rig.
class Animator {
public:
    /// The bones as they are drawn, and the poses that all moves share.
    Animator(const std::vector<RigBone>& bones, std::vector<Limb> limbs, std::map<std::string, FigurePose> poses);

    /// Throws JsonError for names that don't exist.
    RigAnimation Animate(const std::string& name, const Move& move) const;

private:
    struct Chain;
    struct Aim;

    int FindBone(const std::string& name) const;
    const std::string& NameOf(int bone) const { return rig_->bones[bone].name; }
    FigurePose Complete(const PoseKey& key) const;
    Chain ChainOf(const Limb& limb) const;
    void AddFlashes(const std::string& slot, const std::vector<Flash>& flashes, RigAnimation& animation) const;
    void AddFlight(const std::string& piece, const Flight& flight, RigAnimation& animation) const;
    void PoseBones(const Move& move, RigAnimation& animation) const;
    void PoseBody(const Move& move, const std::vector<FigurePose>& poses, RigAnimation& animation) const;
    void PoseLimb(const Limb& limb, const Move& move, const std::vector<FigurePose>& poses,
                  RigAnimation& animation) const;
    std::vector<Aim> AimsOf(const Limb& limb, const Chain& chain, const Move& move,
                            const std::vector<FigurePose>& poses, const RigAnimation& body) const;

    std::shared_ptr<const Rig> rig_;
    std::vector<Limb> limbs_;
    std::map<std::string, FigurePose> poses_;
};

} // namespace game
