/*
 * Parses clips and prepares them for playback: the events end up in order of time, and the length
 * covers the last key and event.
 */
#include "engine/motion/Clip.h"

#include <algorithm>

namespace engine {

namespace {

float LengthOf(const ClipTrack& track) {
    return std::max(track.shown.Length(), LongestOf({&track.x, &track.y, &track.z, &track.rotation, &track.rotationX,
                                                     &track.rotationY, &track.scale, &track.scaleX, &track.scaleY,
                                                     &track.red, &track.green, &track.blue, &track.alpha}));
}

float LengthOf(const Clip& clip) {
    // The last event is the latest because Read sorts the events before it asks for the length.
    float length = clip.events.empty() ? 0 : clip.events.back().time;
    for (const auto& [path, track] : clip.tracks) length = std::max(length, LengthOf(track));
    return length;
}

} // namespace

std::shared_ptr<Clip> Clip::Read(std::string_view json) {
    const auto clip = std::make_shared<Clip>();
    FromJson(json, *clip);
    // A stable sort keeps events of the same time in the order in which they were written.
    std::stable_sort(clip->events.begin(), clip->events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
    const float needed = LengthOf(*clip);
    // With a last key at 0.15, a length of 0 becomes 0.15, 0.5 holds the last values for the rest,
    // and 0.1 throws.
    if (clip->length == 0) clip->length = needed;
    if (clip->length < needed) throw JsonError("the clip is shorter than its keys and events").Within("length");
    return clip;
}

std::shared_ptr<const Clip> ResourceKind<Clip>::Read(std::string_view path, std::string_view bytes) {
    const std::shared_ptr<Clip> clip = Clip::Read(bytes);
    // Without a slash, rfind returns npos, and npos + 1 wraps to 0, so the whole path becomes the
    // name.
    clip->name = path.substr(path.rfind('/') + 1);
    return clip;
}

} // namespace engine
