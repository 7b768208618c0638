#pragma once

#include "engine/scene/Component.h"
#include "game/core/NotBuiltYet.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class UIIntegrated final : public Component {
public:
    void LoadAchievementData() { NotBuiltYet(); }
    void OpenIntegrated() { NotBuiltYet(); }
    void UpdataData() { NotBuiltYet(); }
    void DetectionIsHasFinsihAchievement() { NotBuiltYet(); }
    /// Pays the achievement that is shown, more if it was shared.
    void FinishAchievement(bool) { NotBuiltYet(); }
    void HideSharePanel() { NotBuiltYet(); }

    FIELDS(UIIntegrated)
};

} // namespace game
