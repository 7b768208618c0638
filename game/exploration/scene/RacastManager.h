#pragma once

#include "engine/scene/Component.h"
#include "game/records/Battle.h"
#include "game/records/Engine.h"

#include <glm/vec2.hpp>

#include <vector>

// Tells players about whom they press in the world: how a monster takes the elements, once it has been
// pressed for a second; the buffs of somebody who fights; and whose statue stands in the hall.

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
    /// Of a monster or a fighter.
    void BeginPress(glm::vec2 position);
    void ShowBuffs() const;
    void EndPress();

    bool isDown_ = false;
    /// The press began beside all widgets.
    bool IsCanRayCast = false;
    /// Where and when the press of a monster or fighter began.
    glm::vec2 pos{0};
    double touchTime = 0;
    /// Until a second is over.
    bool StartCount = false;
    /// Until the pointer moves or comes up.
    bool needNoFingerdetection = false;

    // Who was pressed last.
    CurrentType type = CurrentType::ElementDetail;
    Ref<MonsterControl> monstorControl;
    Ref<FighterFigure> RoleBattleControl;
    std::vector<BuffInfoName> BuffNameList;
};

} // namespace game
