#pragma once

#include "engine/motion/RigTrack.h"
#include "engine/scene/Component.h"

#include <optional>
#include <string>

namespace engine {

/// Gives its object a figure of a rig: a pose and a track, which advance each frame while the object is shown. Both can
/// also be used on a hidden object.
class RigPlayer : public Component {
public:
    std::shared_ptr<const Rig> rig;
    /// The animation that loops when the object is first shown, unless code has set another one by then.
    std::string animation;
    /// Multiplies the track's time scale.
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
