/*
 * Turns the key poses of a move into the curves of a rig animation, and reads the short list
 * notations in which moves are written. Animate sends a move through PoseBones, which completes
 * its poses, writes the body's keys, and then solves each limb against the keys written so far.
 * The growing RigAnimation is therefore both result and input, and the order of the steps matters:
 * body, free limbs, holding limbs, and flashes and flights last. Mistakes are thrown as JsonError,
 * to which callers add the place where they occurred.
 */
#include "game/compiler/figures/Moves.h"

#include "engine/base/Text.h"
#include "engine/motion/RigPose.h"

#include <glm/geometric.hpp>
#include <glm/mat2x2.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <set>

// 1. Every bone of the body that a pose changes gets a key at the time of each pose.
// 2. Those keys give the shoulders and hips at any time. From there, two-bone inverse kinematics gives the angles
//    that put each hand and foot on its target. Arms are solved at the times of the poses and interpolated in between.
//    Legs, and arms that hold on to something, are solved many times a second so that they don't drift.

namespace game {

namespace {

constexpr float stepsASecond = 24;
/// The fraction of its length that a limb extends to at most. Near full extension its angles would jump.
constexpr float longestReach = 0.995f;
/// The largest scale of a limb's upper bone when the target is out of reach. The lower bone is never stretched.
constexpr float longestStretch = 1.8f;

constexpr float flashSeconds = 0.16f;
constexpr float fadeSeconds = 0.06f;

// The result lies between -180 and 180 and jumps at that border, so the rotations made from it go
// through NearestAngle.
float Degrees(glm::vec2 direction) {
    return glm::degrees(std::atan2(direction.y, direction.x));
}

/// Returns the angle plus or minus whole turns, so that it is nearest to `other`.
float NearestAngle(float angle, float other) {
    // For -170 with 175 before it, the difference of -345 rounds to -1 turn and the result is 190:
    // a step of 15 degrees instead of nearly a whole turn back.
    return angle - 360 * std::round((angle - other) / 360);
}

void AddKey(Curve& curve, float time, float value) {
    curve.keys.push_back({time, value});
}

// An empty curve counts as 0, so the first key of a limb's rotation is the one nearest to the
// drawing.
float Last(const Curve& curve) {
    return curve.Empty() ? 0 : curve.keys.back().value;
}

/// Reduces a constant curve to one key, or to none if its value is the rest value.
void DropConstantKeys(Curve& curve, float rest) {
    // Each key is compared with the first one, not with its neighbour, so a slow drift in tiny
    // steps isn't taken for a constant.
    const auto same = [&](const Curve::Key& key) { return std::abs(key.value - curve.keys.front().value) < 0.001f; };
    if (curve.Empty() || !std::ranges::all_of(curve.keys, same)) return;
    curve.keys.resize(std::abs(curve.keys.front().value - rest) < 0.001f ? 0 : 1);
}

PosedBone Posed(const FigurePose& pose, const std::string& bone) {
    // A bone that a pose doesn't mention is at rest there: no offset, no rotation, scale 1. So a
    // bone that only one pose changes returns to the drawing in the others.
    const auto found = pose.find(bone);
    return found == pose.end() ? PosedBone() : found->second;
}

/// Returns the times of the poses and regular samples between them, sorted.
std::vector<float> SampleTimes(const Move& move) {
    // Needs at least one pose because of front(); Animate skips PoseBones for a move without
    // poses. A single pose gives just its own time.
    std::vector<float> times;
    for (const PoseKey& key : move.poses) times.push_back(key.time);
    for (float time = times.front(); time < times.back(); time += 1 / stepsASecond) times.push_back(time);
    std::ranges::sort(times);
    // The first sample repeats the first pose's time, and others may fall next to a pose. Of times
    // less than a millisecond apart only the earlier stays. Poses at 0 and 0.1 give 0, 0.042,
    // 0.083 and 0.1.
    const auto close = [](float a, float b) { return b - a < 0.001f; };
    times.erase(std::unique(times.begin(), times.end(), close), times.end());
    return times;
}

} // namespace

struct Animator::Chain {
    // Indices into the bones of rig_, each bone the parent of the next.
    int upper;
    int lower;
    int end;
    /// The upper and the lower bone as vectors from joint to joint, at rest.
    glm::vec2 first;
    glm::vec2 second;
    /// The position of the hand or foot at rest, from the figure's origin.
    glm::vec2 place;
};

/// The target of a hand or foot at one time. Without a rotation it follows the lower bone.
struct Animator::Aim {
    float time;
    // In the figure's coordinates, like Chain::place, not relative to the shoulder or hip.
    glm::vec2 place;
    std::optional<float> rotation;
};

Animator::Animator(const std::vector<RigBone>& bones, std::vector<Limb> limbs, std::map<std::string, FigurePose> poses)
    : limbs_(std::move(limbs)), poses_(std::move(poses)) {
    // The given bones name their parents, while the solver needs parentIndex and a shared rig for
    // RigPose. Writing the bones as JSON and loading them again yields both.
    Rig rig;
    rig.bones = bones;
    rig_ = Rig::Read(ToJson(rig));
}

int Animator::FindBone(const std::string& name) const {
    const auto found = std::ranges::find(rig_->bones, name, &RigBone::name);
    if (found == rig_->bones.end()) throw JsonError("there is no bone \"" + name + "\"");
    return static_cast<int>(found - rig_->bones.begin());
}

FigurePose Animator::Complete(const PoseKey& key) const {
    // insert() keeps entries that already exist. Starting with the changes thus lets them win over
    // named poses, and earlier names over later ones. A bone is taken as a whole: a change that
    // only moves the body also drops the rotation that a named pose gives it.
    FigurePose pose = key.changes;
    for (const std::string& name : Split(key.pose, ' ')) {
        if (name.empty()) continue;
        const auto named = poses_.find(name);
        if (named == poses_.end()) throw JsonError("there is no pose \"" + name + "\"");
        pose.insert(named->second.begin(), named->second.end());
    }
    // Only checks the names, so that an unknown bone is reported together with the pose that
    // mentions it.
    for (const auto& [bone, change] : pose) FindBone(bone);
    return pose;
}

Animator::Chain Animator::ChainOf(const Limb& limb) const {
    Chain chain{};
    chain.end = FindBone(limb.end);
    chain.lower = rig_->bones[chain.end].parentIndex;
    // A missing parent is -1, which must not be used as an index. The upper bone needs a parent
    // too, because PoseLimb solves in that parent's coordinates.
    chain.upper = chain.lower < 0 ? -1 : rig_->bones[chain.lower].parentIndex;
    if (chain.upper < 0 || rig_->bones[chain.upper].parentIndex < 0)
        throw JsonError("the limb \"" + limb.end + "\" needs two bones above it, and a body above those");
    // A bone's x and y lead from its parent's joint to its own, so the offset of the lower bone is
    // the vector of the upper one.
    chain.first = {rig_->bones[chain.lower].x, rig_->bones[chain.lower].y};
    chain.second = {rig_->bones[chain.end].x, rig_->bones[chain.end].y};
    chain.place = RigPose(rig_).BoneToFigure(chain.end)[2];
    return chain;
}

RigAnimation Animator::Animate(const std::string& name, const Move& move) const {
    RigAnimation animation;
    animation.name = name;
    if (!move.poses.empty()) PoseBones(move, animation);
    // Without a length of its own, a move ends with its last pose.
    animation.length = move.length == 0 && !move.poses.empty() ? move.poses.back().time : move.length;
    // This must precede the flashes and flights, which add to the same map; assigned later, it
    // would discard their keys.
    animation.slots = move.slots;
    animation.events = move.events;
    for (const auto& [slot, flashes] : move.flashes) AddFlashes(slot, flashes, animation);
    for (int piece = 0; const Flight& flight : move.flights) AddFlight(Format("piece{0}", ++piece), flight, animation);
    return animation;
}

void Animator::AddFlight(const std::string& piece, const Flight& flight, RigAnimation& animation) const {
    // Turns a share of the flight into a time: for a flight from 0.1 to 0.5, the fade begins at
    // share 0.7, which is 0.38 seconds.
    const auto timeAt = [&](float share) { return std::lerp(flight.begin, flight.end, share); };
    SlotKeys& shown = animation.slots[piece];
    shown.attachment.keys = {{flight.begin, flight.picture}, {flight.end, ""}};
    shown.alpha.keys = {{timeAt(0.7f), 1, Ease::Linear}, {flight.end, 0}};

    BoneKeys& bone = animation.bones[piece];
    bone.bone = FindBone(piece);
    const auto addKeys = [&](Curve& curve, float Flight::Place::*value) {
        const std::vector<Flight::Place>& way = flight.way;
        for (std::size_t i = 0; i < way.size(); ++i) {
            // The division needs two places, which the reader of Flight ensures. Three places from
            // 0.1 to 0.5 seconds are reached at 0.1, 0.3 and 0.5.
            AddKey(curve, timeAt(float(i) / float(way.size() - 1)), way[i].*value);
            // Reaching 70% in the first fifth of the time makes the picture pop.
            if (way.size() == 2 && i == 0) AddKey(curve, timeAt(0.2f), std::lerp(way[0].*value, way[1].*value, 0.7f));
        }
    };
    // With two places, x going from 0 to 80 between 0.1 and 0.5 seconds gets the keys 0 at 0.1, 56
    // at 0.18 and 80 at 0.5.
    addKeys(bone.x, &Flight::Place::x);
    addKeys(bone.y, &Flight::Place::y);
    addKeys(bone.rotation, &Flight::Place::rotation);
    addKeys(bone.scaleX, &Flight::Place::size);
    // Copied once scaleX has its keys, so the picture keeps its proportions.
    bone.scaleY = bone.scaleX;
}

void Animator::PoseBones(const Move& move, RigAnimation& animation) const {
    std::vector<FigurePose> poses;
    for (std::size_t i = 0; i < move.poses.size(); ++i) {
        try {
            poses.push_back(Complete(move.poses[i]));
        } catch (const JsonError& error) {
            throw error.Within(std::to_string(i)).Within("poses");
        }
    }
    // The limbs start from shoulders and hips, so the body's keys must exist before any limb is
    // solved.
    PoseBody(move, poses, animation);
    // Limbs that hold something come second, because their targets are read from the animated
    // bones, which may include the other hand.
    for (const bool holding : {false, true})
        for (const Limb& limb : limbs_)
            if (move.holds.contains(limb.end) == holding) PoseLimb(limb, move, poses, animation);

    // Runs after the limbs have read the curves. Flashes and flights are added later, so their
    // keys aren't reduced.
    for (auto& [bone, keys] : animation.bones) {
        for (Curve* curve : {&keys.x, &keys.y, &keys.rotation}) DropConstantKeys(*curve, 0);
        for (Curve* curve : {&keys.scaleX, &keys.scaleY}) DropConstantKeys(*curve, 1);
    }
}

/// Adds the keys that show each flash, grow it a little and fade it out.
void Animator::AddFlashes(const std::string& slot, const std::vector<Flash>& flashes, RigAnimation& animation) const {
    SlotKeys& shown = animation.slots[slot];
    BoneKeys& bone = animation.bones[slot];
    bone.bone = FindBone(slot);
    shown.attachment.keys.push_back({0, ""});
    for (const Flash& flash : flashes) {
        const float end = flash.time + flashSeconds;
        shown.attachment.keys.push_back({flash.time, flash.picture});
        shown.attachment.keys.push_back({end, ""});
        // A flash at 0.15 is opaque until 0.25 and has faded out at 0.31.
        shown.alpha.keys.insert(
            shown.alpha.keys.end(),
            {{flash.time, 1, Ease::Hold}, {end - fadeSeconds, 1, Ease::Linear}, {end, 0, Ease::Hold}});
        // Held keys make the bone jump from one flash's place to the next instead of sliding
        // between them.
        bone.x.keys.push_back({flash.time, flash.x, Ease::Hold});
        bone.y.keys.push_back({flash.time, flash.y, Ease::Hold});
        bone.rotation.keys.push_back({flash.time, flash.rotation, Ease::Hold});
        for (Curve* scale : {&bone.scaleX, &bone.scaleY})
            scale->keys.insert(scale->keys.end(), {{flash.time, 0.75f}, {end, 1.15f, Ease::Hold}});
    }
}

void Animator::PoseBody(const Move& move, const std::vector<FigurePose>& poses, RigAnimation& animation) const {
    std::set<std::string> moved;
    // The ends of limbs are left out: their offsets are targets for PoseLimb, not movements of the
    // bone itself.
    for (const FigurePose& pose : poses)
        for (const auto& [bone, change] : pose)
            if (std::ranges::find(limbs_, bone, &Limb::end) == limbs_.end()) moved.insert(bone);
    for (const std::string& bone : moved) {
        BoneKeys& keys = animation.bones[bone];
        keys.bone = FindBone(bone);
        for (std::size_t i = 0; i < poses.size(); ++i) {
            const PosedBone posed = Posed(poses[i], bone);
            const float time = move.poses[i].time;
            AddKey(keys.x, time, posed.x);
            AddKey(keys.y, time, posed.y);
            // For a bone of the body, no rotation means as drawn. For a hand it means following
            // the arm, which is why PosedBone keeps the difference.
            AddKey(keys.rotation, time, posed.rotation.value_or(0));
            AddKey(keys.scaleX, time, posed.scaleX);
            AddKey(keys.scaleY, time, posed.scaleY);
        }
    }
}

std::vector<Animator::Aim> Animator::AimsOf(const Limb& limb, const Chain& chain, const Move& move,
                                            const std::vector<FigurePose>& poses, const RigAnimation& body) const {
    std::vector<Aim> aims;
    if (const auto hold = move.holds.find(limb.end); hold != move.holds.end()) {
        RigPose pose(rig_);
        // The held bone is read from the animation made so far, so its own keys must already be
        // there.
        const int held = FindBone(hold->second.bone);
        const glm::vec2 grip = glm::vec2(hold->second.x, hold->second.y);
        for (const float time : SampleTimes(move)) {
            pose.Apply(body, time);
            const glm::mat3x2& place = pose.BoneToFigure(held);
            // The grip is an offset along the held bone's axes and turns with it: [-60, 0] on a
            // bone turned by 90 degrees lies 60 below its joint. The hand also takes over the
            // direction of that bone's x axis.
            aims.push_back({time, glm::mat2(place[0], place[1]) * grip + place[2], Degrees(place[0])});
        }
        return aims;
    }
    BoneKeys wanted;
    for (std::size_t i = 0; i < poses.size(); ++i) {
        const PosedBone posed = Posed(poses[i], limb.end);
        const float time = move.poses[i].time;
        AddKey(wanted.x, time, posed.x);
        AddKey(wanted.y, time, posed.y);
        AddKey(wanted.rotation, time, posed.rotation.value_or(0));
        // A missing rotation is passed on for a hand. A foot gets 0 from the curve above instead,
        // which keeps it level.
        if (!limb.foot) aims.push_back({time, chain.place + glm::vec2(posed.x, posed.y), posed.rotation});
    }
    // Interpolating the target rather than the joint angles keeps a foot planted between two poses
    // that place it alike, even while the hips move.
    if (limb.foot)
        for (const float time : SampleTimes(move))
            aims.push_back(
                {time, chain.place + glm::vec2(wanted.x.At(time), wanted.y.At(time)), wanted.rotation.At(time)});
    return aims;
}

void Animator::PoseLimb(const Limb& limb, const Move& move, const std::vector<FigurePose>& poses,
                        RigAnimation& animation) const {
    const Chain chain = ChainOf(limb);
    const float a = glm::length(chain.first), b = glm::length(chain.second), longest = (a + b) * longestReach;
    // The sign chooses one of the two mirrored solutions, so that knees and elbows bend in
    // opposite directions.
    const float bend = limb.foot ? 1.0f : -1.0f;
    RigPose pose(rig_);
    std::optional<float> lastRotation;
    float lastWay = 0;
    // A pose may move the shoulder itself.
    BoneKeys upper, lower, end;
    // The keys at the end of this method replace those of the upper bone. Its offsets are carried
    // over here; its rotation and scale come from the solver.
    if (const auto moved = animation.bones.find(NameOf(chain.upper)); moved != animation.bones.end()) {
        upper.x = moved->second.x;
        upper.y = moved->second.y;
    }
    for (const Aim& aim : AimsOf(limb, chain, move, poses, animation)) {
        pose.Apply(animation, aim.time);
        const glm::mat3x2& parent = pose.BoneToFigure(rig_->bones[chain.upper].parentIndex);
        const glm::vec2 joint(rig_->bones[chain.upper].x + upper.x.At(aim.time),
                              rig_->bones[chain.upper].y + upper.y.At(aim.time));
        // The way from the shoulder or hip to the target, in the coordinates of the upper bone's
        // parent. Turns and scales of the body are thereby taken out.
        const glm::vec2 reach = glm::inverse(glm::mat2(parent[0], parent[1])) * (aim.place - parent[2]) - joint;

        // Keeps the three sides a real triangle. The lower limit also keeps the distance above
        // zero for the division below.
        const float distance = std::clamp(glm::length(reach), std::abs(a - b) + 1, longest);
        // The law of cosines gives the angle between the upper bone and the line to the target.
        // With both bones 50 long and a foot 60 straight below the hip, corner is 0.6 and the
        // angle 53 degrees. The upper bone then points to -143 degrees, the knee is at (-40, -30),
        // and the lower bone points to -37 degrees.
        const float corner = (a * a + distance * distance - b * b) / (2 * a * distance);
        const float first = Degrees(reach) - bend * glm::degrees(std::acos(std::clamp(corner, -1.0f, 1.0f)));
        const glm::vec2 elbow = a * glm::vec2(std::cos(glm::radians(first)), std::sin(glm::radians(first)));
        const float second = Degrees(glm::normalize(reach) * distance - elbow);
        // With two bones of 50, longest is 99.5. A target at 119.5 stretches the upper bone to
        // 1.4; from 139.5 on the limit of 1.8 applies and the limb falls short.
        const float stretch = std::clamp(1 + (glm::length(reach) - longest) / a, 1.0f, longestStretch);

        // Keys hold the turn away from the drawing, so the direction at rest is subtracted. The
        // lower bone inherits the upper one's turn, which is subtracted as well.
        const float upperTurn = NearestAngle(first - Degrees(chain.first), Last(upper.rotation));
        const float lowerTurn = NearestAngle(second - Degrees(chain.second) - upperTurn, Last(lower.rotation));
        // The turn that the hand or foot inherits from the body and both bones, to be taken off an
        // absolute rotation.
        const float onTheWay = Degrees(parent[0]) + upperTurn + lowerTurn;
        AddKey(upper.rotation, aim.time, upperTurn);
        AddKey(lower.rotation, aim.time, lowerTurn);
        // Between two given rotations the hand or foot turns by their difference, whichever way the limb swings.
        float endTurn = NearestAngle(aim.rotation ? *aim.rotation - onTheWay : 0, Last(end.rotation));
        // From a rotation of 10 to one of 200, with the limb still, this turns by the full 190
        // degrees, where the nearest angle would turn back by 170.
        if (aim.rotation && lastRotation)
            endTurn = Last(end.rotation) + (*aim.rotation - *lastRotation) - (onTheWay - lastWay);
        // A pose without a rotation clears this, so the next given rotation starts again from the
        // nearest angle.
        lastRotation = aim.rotation;
        lastWay = onTheWay;
        AddKey(end.rotation, aim.time, endTurn);
        AddKey(upper.scaleY, aim.time, stretch);
        // Cancels the stretch that the lower bone inherits from the upper one.
        AddKey(lower.scaleY, aim.time, 1 / stretch);
    }
    for (const auto& [bone, keys] : {std::pair(chain.upper, &upper), {chain.lower, &lower}, {chain.end, &end}}) {
        keys->bone = bone;
        // Stored only after all times are solved, and replaces whatever keys these bones had.
        animation.bones[NameOf(bone)] = std::move(*keys);
    }
}

} // namespace game

void engine::ValueOps<game::PosedBone>::Read(game::PosedBone& bone, const Json& from) {
    if (from.is_object()) return ReadRecord(game::PosedBone::FieldsOf(), &bone, from);
    // Anything that is neither a map nor a list is read as a bare rotation.
    if (!from.is_array()) return ValueOps<std::optional<float>>::Read(bone.rotation, from);
    const std::size_t size = JsonListSize(from);
    if (size < 2 || size > 3) throw JsonError("expected a rotation, [x, y] or [x, y, rotation]");
    ReadElement(bone.x, from, 0);
    ReadElement(bone.y, from, 1);
    if (size > 2) ReadElement(bone.rotation, from, 2);
}

void engine::ValueOps<game::PoseKey>::Read(game::PoseKey& key, const Json& from) {
    const std::size_t size = KeySize(from);
    ReadElement(key.time, from, 0);
    // The second element is either the names of poses or directly a map of changes. In the latter
    // case the name stays empty, which Complete skips.
    if (IsJsonString(JsonElement(from, 1)))
        ReadElement(key.pose, from, 1);
    else
        ReadElement(key.changes, from, 1);
    if (size > 2) ReadElement(key.changes, from, 2);
}

void engine::ValueOps<game::Flash>::Read(game::Flash& flash, const Json& from) {
    const std::size_t size = JsonListSize(from);
    // Checked first, so that the four elements read below exist. Without a fifth the rotation
    // stays 0.
    if (size < 4 || size > 5) throw JsonError("expected [time, picture, x, y] and perhaps a rotation");
    ReadElement(flash.time, from, 0);
    ReadElement(flash.picture, from, 1);
    ReadElement(flash.x, from, 2);
    ReadElement(flash.y, from, 3);
    if (size > 4) ReadElement(flash.rotation, from, 4);
}

void engine::ValueOps<game::Flight>::Read(game::Flight& flight, const Json& from) {
    const std::size_t size = JsonListSize(from);
    // Three leading values and two places make five. AddFlight relies on the two places when it
    // divides by their number less one.
    if (size < 5) throw JsonError("expected [begin, end, picture] and at least two places");
    ReadElement(flight.begin, from, 0);
    ReadElement(flight.end, from, 1);
    ReadElement(flight.picture, from, 2);
    for (std::size_t i = 3; i < size; ++i) {
        std::vector<float> place;
        ReadElement(place, from, i);
        if (place.size() != 3 && place.size() != 4) throw JsonError("a place is [x, y, size] and perhaps a rotation");
        // Pads a missing rotation with 0, so [0, 150, 0.3] becomes [0, 150, 0.3, 0].
        place.resize(4);
        flight.way.push_back({place[0], place[1], place[2], place[3]});
    }
}

void engine::ValueOps<game::Hold>::Read(game::Hold& hold, const Json& from) {
    // No part is optional here; x and y are measured along the axes of the held bone, as AimsOf
    // applies them.
    if (JsonListSize(from) != 3) throw JsonError("expected [bone, x, y]");
    ReadElement(hold.bone, from, 0);
    ReadElement(hold.x, from, 1);
    ReadElement(hold.y, from, 2);
}
