/*
 * Builds the object's pose and track on first use, from the rig set by then, and on creation loops
 * the default animation unless one is already current.
 */
#include "engine/motion/RigPlayer.h"

#include "engine/motion/Motion.h"
#include "engine/scene/World.h"

namespace engine {

RigPlayer::Figure& RigPlayer::GetFigure() {
    if (!figure_) figure_.emplace(rig, this);
    return *figure_;
}

RigPose& RigPlayer::Pose() {
    return GetFigure().pose;
}

RigTrack& RigPlayer::Track() {
    return GetFigure().track;
}

void RigPlayer::OnCreated() {
    GetWorld()->Get<Motion>().Add(*this);
    if (!animation.empty() && !Track().Current()) Track().Set(animation, true);
}

} // namespace engine
