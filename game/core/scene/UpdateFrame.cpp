#include "engine/app/Shell.h"
#include "engine/scene/ComponentType.h"
#include "game/records/Engine.h"

namespace game {

/// Sets the window's frame rate when its scene is loaded.
class UpdateFrame final : public Component {
public:
    void OnCreated() override { Shell::SetTargetFrameRate(targetFrameRate); }

    FIELDS(UpdateFrame, targetFrameRate)

private:
    int targetFrameRate = Shell::kFramesPerSecond;
};

REGISTER_COMPONENTS(UpdateFrame)

} // namespace game
