#pragma once

#include "engine/scene/Component.h"
#include "game/records/Battle.h"
#include "game/records/Engine.h"

#include <glm/vec2.hpp>

#include <vector>

// Handles presses on the world. Holding a monster for a second shows its element reactions, tapping a fighter shows
// its buffs, and tapping a statue in the hall shows that player's card.

namespace game {

class FighterFigure;
class MonsterControl;

class RacastManager final : public Component {
public:
    FIELDS(RacastManager)

    void OnFrame(float seconds) override;

private:
    enum class CurrentType { ElementDetail, BuffDetail };

    void PressMonster(const Object& monster);
    void PressFighter(const Object& fighter);
    /// Starts timing a press on a monster or a fighter.
    void BeginPress(glm::vec2 position);
    void ShowBuffs() const;
    void EndPress();

    /// True if the press began outside every widget.
    bool IsCanRayCast = false;
    /// Where and when the press of a monster or fighter began.
    glm::vec2 pos{0};
    double touchTime = 0;
    /// True while the long press is being timed.
    bool StartCount = false;
    /// True until the pointer moves or is released.
    bool needNoFingerdetection = false;

    // The target of the last press.
    CurrentType type = CurrentType::ElementDetail;
    Ref<MonsterControl> monstorControl;
    Ref<FighterFigure> RoleBattleControl;
    std::vector<BuffInfoName> BuffNameList;
};

} // namespace game
