#include "engine/motion/Motion.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/RigPlayer.h"
#include "engine/motion/Tween.h"

namespace engine {

namespace {

/// Advances the running players. Those that are created meanwhile start in the next frame.
template <class Player> void AdvanceEach(std::vector<Ref<Player>>& players, float seconds) {
    std::erase_if(players, [](const Ref<Player>& player) { return !player.Get(); });
    const std::size_t count = players.size();
    for (std::size_t i = 0; i < count; ++i) {
        Player& player = *players[i];
        if (player.Running()) player.Advance(seconds);
    }
}

} // namespace

void Motion::Add(RigPlayer& rig) {
    rigs_.push_back(&rig);
}

void Motion::Add(ClipPlayer& clips) {
    clips_.push_back(&clips);
}

void Motion::Animate(World&, float seconds) {
    Tween::AdvanceAll(seconds);
    AdvanceEach(rigs_, seconds);
    AdvanceEach(clips_, seconds);
}

} // namespace engine
