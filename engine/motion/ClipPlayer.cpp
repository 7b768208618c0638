/*
 * Plays a clip by writing the values of its curves to the objects that its tracks name. Play
 * selects a ClipState and resolves the track paths into targets_; Motion then calls Advance, which
 * moves the time, poses the targets and raises the events that were passed. States are made on
 * first use and kept, so an interrupted clip resumes where it was left. targets_ points into the
 * playing clip, so it has to be rebuilt whenever another clip starts.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/base/Log.h"
#include "engine/motion/Colored.h"
#include "engine/motion/Motion.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine {

namespace {

bool Any(const Curve& a, const Curve& b, const Curve& c) {
    return !a.Empty() || !b.Empty() || !c.Empty();
}

void Move(Transform& place, const ClipTrack& track, float time) {
    if (!Any(track.x, track.y, track.z)) return;
    // Axes without keys are written back as they are, so code can move the object along them while
    // the clip plays.
    const glm::vec3 now = place.LocalPosition();
    place.SetLocalPosition({track.x.At(time, now.x), track.y.At(time, now.y), track.z.At(time, now.z)});
}

void Turn(Transform& place, const ClipTrack& track, float time) {
    if (!Any(track.rotation, track.rotationX, track.rotationY)) return;
    place.SetLocalAngles({track.rotationX.At(time), track.rotationY.At(time), track.rotation.At(time)});
}

void Scale(Transform& place, const ClipTrack& track, float time) {
    if (!Any(track.scale, track.scaleX, track.scaleY)) return;
    // If `scale` has keys, the axes start from 1: starting from the present scale would multiply
    // it in again each frame. A `scale` of 1.05 and a `scaleX` of 2 give (2.1, 1.05, 1.05).
    // Without `scale` keys, an axis without keys keeps its present value.
    const glm::vec3 now = track.scale.Empty() ? place.LocalScale() : glm::vec3(1);
    const float all = track.scale.At(time, 1);
    place.SetLocalScale({all * track.scaleX.At(time, now.x), all * track.scaleY.At(time, now.y), all * now.z});
}

void Tint(Colored& colored, const ClipTrack& track, float time) {
    if (track.alpha.Empty() && !Any(track.red, track.green, track.blue)) return;
    const Color now = colored.GetColor();
    colored.SetColor({track.red.At(time, now.r), track.green.At(time, now.g), track.blue.At(time, now.b),
                      track.alpha.At(time, now.a)});
}

} // namespace

void ClipPlayer::OnCreated() {
    GetWorld()->Get<Motion>().Add(*this);
}

void ClipPlayer::OnShown() {
    if (!whenShown) return;
    // Play leaves a clip that is already playing alone, so without this the targets wouldn't be
    // looked up again.
    Stop();
    Play();
    if (!playing_) return;
    playing_->time = 0;
    // Posing at once keeps the values of an earlier run from showing until the next Advance.
    Pose(0);
}

ClipState* ClipPlayer::State(std::string_view name) {
    for (const auto& state : states_)
        if (state->clip->name == name) return state.get();
    // The states are held by pointer, so those handed out, and playing_, stay valid when the list
    // grows.
    for (const auto& clip : clips)
        if (clip && clip->name == name) return states_.emplace_back(std::make_unique<ClipState>(ClipState{clip})).get();
    return nullptr;
}

void ClipPlayer::Play() {
    const bool first = clip.empty() && !clips.empty() && clips.front();
    Play(first ? clips.front()->name : clip);
}

void ClipPlayer::Play(std::string_view name) {
    ClipState* state = State(name);
    if (state == playing_) return;
    playing_ = state;
    if (!state) return;
    // `name` may be a view of `clip` itself, so it must not be read after this assignment.
    clip = state->clip->name;
    // A clip that stands at the end it runs towards starts over from the other one. With a length
    // of 0.5, speed 1 turns a time of 0.5 into 0, and speed -2 turns 0 into 0.5.
    if (state->speed >= 0 && state->time >= state->Length()) state->time = 0;
    if (state->speed < 0 && state->time <= 0) state->time = state->Length();
    FindTargets();
}

void ClipPlayer::FindTargets() {
    targets_.clear();
    if (!Owner()) return;
    for (const auto& [path, track] : playing_->clip->tracks) {
        Object* object = path == "." ? Owner() : Owner()->Find(path);
        // A path that leads nowhere costs just its own track; the rest of the clip still plays.
        if (object)
            targets_.push_back({object, object->Get<Colored>(), &track});
        else
            Log::Once("clip target " + clip + path, LogLevel::Warning,
                      "The clip \"" + clip + "\" finds no \"" + path + "\" below \"" + Owner()->name + "\".");
    }
}

void ClipPlayer::Advance(float seconds) {
    if (!playing_) return;
    ClipState& state = *playing_;
    const float from = state.time;
    const float to = from + seconds * state.speed;
    // The pose needs a time within the clip, while the tests below use the unclamped `to` to
    // notice that an end was reached. From 0.1 at speed -2, a step of 0.1 leads to -0.1: the clip
    // is posed at 0 and stops.
    state.time = std::clamp(to, 0.0f, state.Length());
    Pose(state.time);
    // Stop before the last event is raised, so that a listener can play the clip again.
    if (state.speed >= 0 ? to >= state.Length() : to <= 0) Stop();
    if (to > from) TellEvents(*state.clip, from, to);
}

void ClipPlayer::Pose(float time) {
    for (const Target& target : targets_) {
        Object* object = target.object;
        // Objects can disappear while the clip plays; their tracks are skipped.
        if (!object || object->Destroyed()) continue;
        Transform& place = object->Place();
        Move(place, *target.track, time);
        Turn(place, *target.track, time);
        Scale(place, *target.track, time);
        if (target.colored) Tint(*target.colored, *target.track, time);
        // Before its first key, `shown` gives null, and the object stays as it is.
        if (const bool* shown = target.track->shown.At(time)) object->SetActive(*shown);
    }
}

/// Raises the clip's events between two times on the owner's ClipListeners. A clip that plays backwards raises none.
void ClipPlayer::TellEvents(const Clip& clip, float from, float to) {
    if (!Owner()) return;
    for (const ClipEvent& event : clip.events) {
        if (!Passed(event.time, from, to)) continue;
        // A listener may add or remove components, so this goes by index and reads the size anew
        // each time.
        for (std::size_t i = 0; i < Owner()->Components().size(); ++i) {
            // A listener may also have destroyed this player, which ends the remaining events.
            if (Destroyed()) return;
            if (auto* listener = dynamic_cast<ClipListener*>(Owner()->Components()[i].get()))
                Guarded([&] { listener->OnClipEvent(event.call); });
        }
    }
}

} // namespace engine
