#pragma once

#include "engine/motion/Clip.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Plays the clips of its object, one at a time. At either end a clip stops, and everything stays as it
// then is; while the object is hidden the clip stands still.
//
//     ClipState* open = player->State("Open");
//     open->time = open->Length();
//     open->speed = -2;                       // backwards, twice as fast
//     player->Play("Open");

namespace engine {

class Colored;

/// Told of the events of the clips that play on its object.
class ClipListener {
public:
    /// The clip names an operation of the component, which calls it.
    virtual void OnClipEvent(std::string_view operation) = 0;

protected:
    ~ClipListener() = default;
};

/// How far a clip is, and how fast it goes. Both may be set while it plays.
struct ClipState {
    std::shared_ptr<const Clip> clip;
    float time = 0;
    float speed = 1;

    float Length() const { return clip->length; }
};

class ClipPlayer : public Component {
public:
    std::vector<std::shared_ptr<const Clip>> clips;
    /// The name of the chosen one; none chooses the first.
    std::string clip;
    /// Plays it from its start at each showing.
    bool whenShown = false;
    FIELDS(ClipPlayer, clips, clip, whenShown)

    /// None if there is no such clip. It lasts as long as the player.
    ClipState* State(std::string_view name);

    /// Plays the chosen clip, from the time that its state has. One that plays already goes on; one that
    /// rests at its end begins anew.
    void Play();
    /// Chooses the clip, and plays it.
    void Play(std::string_view name);
    void Stop() { playing_ = nullptr; }
    bool IsPlaying() const { return playing_; }

    void OnCreated() override;
    void OnShown() override;
    void Advance(float seconds);

private:
    struct Target {
        Ref<Object> object;
        Colored* colored;
        const ClipTrack* track;
    };

    void FindTargets();
    void Pose(float time);
    void TellEvents(const Clip& clip, float from, float to);

    std::vector<std::unique_ptr<ClipState>> states_;
    ClipState* playing_ = nullptr;
    std::vector<Target> targets_;
};

} // namespace engine
