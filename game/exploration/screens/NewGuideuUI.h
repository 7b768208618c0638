#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "game/core/NotBuiltYet.h"
#include "game/core/screens/UIManager.h"

// Not built yet: this header only declares what other code already calls.

namespace game {

class NewGuideuUI final : public Component {
public:
    /// Shuts all input of the interface off, and gives it back.
    void ControlCanvasRayCast(bool takesInput) { UIManager::Inst().canvasGroup->takesInput = takesInput; }

    FIELDS(NewGuideuUI)
};

} // namespace game
