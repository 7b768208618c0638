#pragma once

#include "engine/motion/RigTrack.h"
#include "engine/scene/Component.h"

#include <optional>
#include <string>

namespace engine {

/// Puts a figure of a rig on its object: pose and track, which move on each frame while the object is
/// shown. Both can be used before that, on a hidden object, too.
class RigPlayer : public Component {
public:
    std::shared_ptr<const Rig> rig;
    /// Looped from the first showing on, unless code has set another one by then.
    std::string animation;
    /// Multiplies the one of the track.
    float timeScale = 1;
    FIELDS(RigPlayer, rig, animation, timeScale)

    RigPose& Pose();
    RigTrack& Track();

    void OnCreated() override;
    void Advance(float seconds) { Track().Advance(seconds * timeScale); }

private:
    struct Figure {
        RigPose pose;
        RigTrack track;
        Figure(std::shared_ptr<const Rig> rig, const Tracked* owner) : pose(std::move(rig)), track(pose, owner) {}
    };

    Figure& GetFigure();

    std::optional<Figure> figure_;
};

} // namespace engine
