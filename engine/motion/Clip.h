#pragma once

#include "engine/motion/Curve.h"
#include "engine/resources/Resources.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

// A clip is a keyframe animation of an object and its descendants: a window that slides in, a lid that opens, a number
// that flies off. It moves, turns, scales, colours, shows and hides them.
//
//     tracks:
//       .: {scale: [[0, 0.8], [0.1, 1.05], [0.15, 1]], alpha: [[0, 0], [0.1, 1]]}
//       Lid/Lock: {rotation: [[0, 0], [0.15, 40]], shown: [[0, true], [0.15, false]]}
//     events: [{time: 0.15, call: OnAnimComplete}]
//
// A track's key is a path from the object that plays the clip; "." is that object. Positions, rotations and scales are
// local. A property without keys stays unchanged.

namespace engine {

struct ClipTrack {
    Curve x;
    Curve y;
    Curve z;
    /// Angles in degrees; `rotation` is about z. If any of the three has keys, those without count as 0.
    Curve rotation;
    Curve rotationX;
    Curve rotationY;
    /// `scale` applies to all three axes, and multiplies the other two.
    Curve scale;
    Curve scaleX;
    Curve scaleY;
    Curve red;
    Curve green;
    Curve blue;
    Curve alpha;
    Steps<bool> shown;
    FIELDS(ClipTrack, x, y, z, rotation, rotationX, rotationY, scale, scaleX, scaleY, red, green, blue, alpha, shown)
};

struct ClipEvent {
    float time = 0;
    /// The name that is passed to the ClipListeners on the object that plays the clip.
    std::string call;
    FIELDS(ClipEvent, time, call)
};

struct Clip {
    /// The last part of the path from which it was loaded.
    std::string name;
    /// 0 means the time of the last key or event.
    float length = 0;
    std::map<std::string, ClipTrack> tracks;
    /// In order of time.
    std::vector<ClipEvent> events;
    FIELDS(Clip, length, tracks, events)

    /// Parses the format above, given as JSON. Throws JsonError.
    static std::shared_ptr<Clip> Read(std::string_view json);
};

template <> struct ResourceKind<Clip> {
    static constexpr std::string_view kExtension = ".clip";
    static std::shared_ptr<const Clip> Read(std::string_view path, std::string_view bytes);
};

} // namespace engine
