#pragma once

#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "game/records/Engine.h"

#include <deque>

// What can be seen around a floor: a background below it, and clouds. The game keeps both hidden.

namespace game {

/// Keeps its object below the camera.
class CameraBackground final : public Component {
public:
    FIELDS(CameraBackground, mainCamera)

    void OnFrame(float seconds) override;

private:
    Ref<Object> mainCamera;
};

/// Reuses cloud objects. It needs a scene with a "LevelAgent", below which it keeps them.
class CloudPool {
public:
    static CloudPool& Instance();

    /// Returns the cloud that has been free longest, or a new one, and counts it as in use.
    Object& GetCloudFromPool();
    /// Counts the cloud as free. Neither this nor PutAllCloudsIntoPool moves or hides anything.
    void PutbackCloudIntoPool(Object& cloud);
    void PutAllCloudsIntoPool();
    /// Shows or hides the clouds in use.
    void ShowClouds(bool show);

private:
    CloudPool();

    std::shared_ptr<const Template> template_;
    std::deque<Ref<Object>> pool_, cloudInUse_;
    Ref<Object> cloudNode_;
};

} // namespace game
