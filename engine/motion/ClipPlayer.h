#pragma once

#include "engine/motion/Clip.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Plays the clips of its object, one at a time. A clip stops at either end and leaves its last values in place. It
// pauses while the object is hidden.
//
//     ClipState* open = player->State("Open");
//     open->time = open->Length();
//     open->speed = -2;                       // backwards, twice as fast
//     player->Play("Open");

namespace engine {

class Colored;

/// Receives the events of the clips that play forwards on its object.
class ClipListener {
public:
    /// Called with the event's name, which names an operation of the component.
    virtual void OnClipEvent(std::string_view operation) = 0;

protected:
    ~ClipListener() = default;
};

/// A clip's playback time and speed. Both may be set while it plays.
struct ClipState {
    std::shared_ptr<const Clip> clip;
    float time = 0;
    float speed = 1;

    float Length() const { return clip->length; }
};

class ClipPlayer : public Component {
public:
    std::vector<std::shared_ptr<const Clip>> clips;
    /// The name of the selected clip. Empty selects the first.
    std::string clip;
    /// Whether the clip restarts each time the object is shown.
    bool whenShown = false;
    FIELDS(ClipPlayer, clips, clip, whenShown)

    /// Returns null if there is no such clip. The state lives as long as the player.
    ClipState* State(std::string_view name);

    /// Plays the selected clip from its state's time. A playing clip continues, and a finished one restarts.
    void Play();
    /// Selects the clip and plays it. An unknown name stops the player.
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
