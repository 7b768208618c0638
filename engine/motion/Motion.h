#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/World.h"

#include <vector>

namespace engine {

class ClipPlayer;
class RigPlayer;

/// Advances all animation once a frame: tweens, then rigs, then clips, each in order of creation. Rigs and clips pause
/// while they are hidden or disabled; tweens don't.
class Motion : public System {
public:
    void Add(RigPlayer& rig);
    void Add(ClipPlayer& clips);
    void Animate(World& world, float seconds) override;

private:
    std::vector<Ref<RigPlayer>> rigs_;
    std::vector<Ref<ClipPlayer>> clips_;
};

} // namespace engine
