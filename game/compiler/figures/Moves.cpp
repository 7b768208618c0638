#include "game/compiler/figures/Moves.h"

#include "engine/motion/RigPose.h"

#include <glm/geometric.hpp>
#include <glm/mat2x2.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <set>

// 1. Every bone that a pose changes gets a key at the time of each pose.
// 2. With those keys alone the body moves, and tells at any time where shoulders and hips are. From
//    there two bones of known lengths reach the place of the hand or foot: a triangle, so their angles
//    follow. Arms are bent so at the times of the poses, and swing in between; legs many times a
//    second, so that feet stay on the floor.

namespace game {

namespace {

constexpr float stepsASecond = 24;
/// Of its length; a limb that is quite straight jerks.
constexpr float longestReach = 0.995f;

float Degrees(glm::vec2 direction) {
    return glm::degrees(std::atan2(direction.y, direction.x));
}

/// The same direction, by the number that is nearest to another one.
float Near(float angle, float other) {
    return angle - 360 * std::round((angle - other) / 360);
}

void AddKey(Curve& curve, float time, float value) {
    curve.keys.push_back({time, value});
}

/// A curve that never moves is worth one key, and none at all where it changes nothing.
void Shorten(Curve& curve, float rest) {
    const auto same = [&](const Curve::Key& key) { return std::abs(key.value - curve.keys.front().value) < 0.001f; };
    if (curve.Empty() || !std::ranges::all_of(curve.keys, same)) return;
    curve.keys.resize(std::abs(curve.keys.front().value - rest) < 0.001f ? 0 : 1);
}

} // namespace

struct Animator::Chain {
    int upper;
    int lower;
    int end;
    /// From joint to joint, as drawn.
    glm::vec2 first;
    glm::vec2 second;
    /// Where the end is drawn, from the figure's origin.
    glm::vec2 place;
};

Animator::Animator(const std::vector<RigBone>& bones, std::vector<Limb> limbs, std::map<std::string, FigurePose> poses)
    : limbs_(std::move(limbs)), poses_(std::move(poses)) {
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
    FigurePose pose = key.changes;
    if (key.pose.empty()) return pose;
    const auto named = poses_.find(key.pose);
    if (named == poses_.end()) throw JsonError("there is no pose \"" + key.pose + "\"");
    pose.insert(named->second.begin(), named->second.end());
    return pose;
}

Animator::Chain Animator::ChainOf(const Limb& limb) const {
    Chain chain{};
    chain.end = FindBone(limb.end);
    chain.lower = rig_->bones[chain.end].parentIndex;
    chain.upper = chain.lower < 0 ? -1 : rig_->bones[chain.lower].parentIndex;
    if (chain.upper < 0 || rig_->bones[chain.upper].parentIndex < 0)
        throw JsonError("the limb \"" + limb.end + "\" needs two bones above it, and a body above those");
    chain.first = {rig_->bones[chain.lower].x, rig_->bones[chain.lower].y};
    chain.second = {rig_->bones[chain.end].x, rig_->bones[chain.end].y};
    chain.place = RigPose(rig_).BoneToFigure(chain.end)[2];
    return chain;
}

RigAnimation Animator::Animate(const std::string& name, const Move& move) const {
    RigAnimation animation;
    animation.name = name;
    animation.length = move.length;
    animation.slots = move.slots;
    animation.events = move.events;

    std::vector<FigurePose> poses;
    std::set<std::string> moved;
    for (std::size_t i = 0; i < move.poses.size(); ++i) {
        try {
            poses.push_back(Complete(move.poses[i]));
            for (const auto& [bone, change] : poses.back()) {
                FindBone(bone);
                moved.insert(bone);
            }
        } catch (const JsonError& error) {
            throw error.Within(std::to_string(i)).Within("poses");
        }
    }

    const auto isLimb = [&](const std::string& bone) {
        return std::ranges::find(limbs_, bone, &Limb::end) != limbs_.end();
    };
    for (const std::string& bone : moved) {
        if (isLimb(bone)) continue;
        BoneKeys& keys = animation.bones[bone];
        keys.bone = FindBone(bone);
        for (std::size_t i = 0; i < poses.size(); ++i) {
            const auto found = poses[i].find(bone);
            const PosedBone posed = found == poses[i].end() ? PosedBone() : found->second;
            const float time = move.poses[i].time;
            AddKey(keys.x, time, posed.x);
            AddKey(keys.y, time, posed.y);
            AddKey(keys.rotation, time, posed.rotation.value_or(0));
            AddKey(keys.scaleX, time, posed.scaleX);
            AddKey(keys.scaleY, time, posed.scaleY);
        }
    }
    for (const Limb& limb : limbs_)
        if (limb.foot ? !moved.empty() : moved.contains(limb.end)) Bend(limb, move, poses, animation);

    for (auto& [bone, keys] : animation.bones) {
        for (Curve* curve : {&keys.x, &keys.y, &keys.rotation}) Shorten(*curve, 0);
        for (Curve* curve : {&keys.scaleX, &keys.scaleY}) Shorten(*curve, 1);
    }
    if (animation.length == 0 && !move.poses.empty()) animation.length = move.poses.back().time;
    return animation;
}

void Animator::Bend(const Limb& limb, const Move& move, const std::vector<FigurePose>& poses,
                    RigAnimation& animation) const {
    const Chain chain = ChainOf(limb);

    // Where the end is, and how it is turned.
    BoneKeys wanted;
    bool turned = limb.foot;
    std::vector<float> times;
    for (std::size_t i = 0; i < poses.size(); ++i) {
        const auto found = poses[i].find(limb.end);
        const PosedBone posed = found == poses[i].end() ? PosedBone() : found->second;
        turned = turned || posed.rotation;
        times.push_back(move.poses[i].time);
        AddKey(wanted.x, times[i], posed.x);
        AddKey(wanted.y, times[i], posed.y);
        AddKey(wanted.rotation, times[i], posed.rotation.value_or(0));
    }
    if (limb.foot) {
        for (float time = times.front(); time < times.back(); time += 1 / stepsASecond) times.push_back(time);
        std::ranges::sort(times);
        const auto close = [](float a, float b) { return b - a < 0.001f; };
        times.erase(std::unique(times.begin(), times.end(), close), times.end());
    }

    const RigAnimation body = animation;
    RigPose pose(rig_);
    BoneKeys upper = animation.bones[rig_->bones[chain.upper].name], lower, end;
    upper.rotation.keys.clear();
    const float bend = limb.foot ? 1.0f : -1.0f;
    const auto last = [](const Curve& curve) { return curve.Empty() ? 0 : curve.keys.back().value; };
    for (const float time : times) {
        pose.Apply(body, time);
        const glm::mat3x2& parent = pose.BoneToFigure(rig_->bones[chain.upper].parentIndex);
        const glm::mat2 axes(parent[0], parent[1]);
        const glm::vec2 joint(rig_->bones[chain.upper].x + upper.x.At(time),
                              rig_->bones[chain.upper].y + upper.y.At(time));
        const glm::vec2 target = chain.place + glm::vec2(wanted.x.At(time), wanted.y.At(time));
        const glm::vec2 reach = glm::inverse(axes) * (target - parent[2]) - joint;

        const float a = glm::length(chain.first), b = glm::length(chain.second);
        const float distance = std::clamp(glm::length(reach), std::abs(a - b) + 1, (a + b) * longestReach);
        const float corner =
            std::acos(std::clamp((a * a + distance * distance - b * b) / (2 * a * distance), -1.0f, 1.0f));
        const float first = Degrees(reach) - bend * glm::degrees(corner);
        const glm::vec2 elbow = a * glm::vec2(std::cos(glm::radians(first)), std::sin(glm::radians(first)));
        const glm::vec2 tip = glm::normalize(reach) * distance;
        const float second = Degrees(tip - elbow);

        const float upperTurn = Near(first - Degrees(chain.first), last(upper.rotation));
        const float lowerTurn = Near(second - Degrees(chain.second) - upperTurn, last(lower.rotation));
        AddKey(upper.rotation, time, upperTurn);
        AddKey(lower.rotation, time, lowerTurn);
        if (!turned) continue;
        const float onTheWay = Degrees(parent[0]) + upperTurn + lowerTurn;
        const auto asked = [&](const PoseKey& key) { return key.time == time; };
        const auto key = std::ranges::find_if(move.poses, asked);
        const auto posed = key == move.poses.end() ? nullptr : &poses[key - move.poses.begin()];
        const bool follows = !limb.foot && !(posed && posed->contains(limb.end) && posed->at(limb.end).rotation);
        AddKey(end.rotation, time, follows ? 0 : Near(wanted.rotation.At(time) - onTheWay, last(end.rotation)));
    }
    const auto put = [&](int bone, BoneKeys keys) {
        keys.bone = bone;
        animation.bones[rig_->bones[bone].name] = std::move(keys);
    };
    put(chain.upper, std::move(upper));
    put(chain.lower, std::move(lower));
    put(chain.end, std::move(end));
}

} // namespace game

void engine::ValueOps<game::PosedBone>::Read(game::PosedBone& bone, const Json& from) {
    if (from.is_object()) return ReadRecord(game::PosedBone::FieldsOf(), &bone, from);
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
    if (IsJsonString(JsonElement(from, 1)))
        ReadElement(key.pose, from, 1);
    else
        ReadElement(key.changes, from, 1);
    if (size > 2) ReadElement(key.changes, from, 2);
}
