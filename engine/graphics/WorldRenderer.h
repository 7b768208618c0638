#pragma once

#include "engine/graphics/RenderView.h"
#include "engine/graphics/Roster.h"
#include "engine/scene/World.h"

#include <memory>
#include <vector>

namespace engine {

class Camera;
class Lamp;
class Renderer;
class Texture;

/// Draws what the cameras see, in step 10 of each frame. Without a display it does nothing.
class WorldRenderer : public System {
public:
    Roster<Camera> cameras;
    Roster<Lamp> lamps;
    Roster<Renderer> renderers;

    /// Empties the texture pages if they are getting full, and warms up the shaders. Call it behind a fade: it costs a
    /// slow frame.
    void MakeRoomForPictures();
    /// Copies the texture to the GPU with the next picture, so that its first use causes no hitch.
    void Preload(std::shared_ptr<const Texture> texture);

    void Draw(World& world) override;

private:
    struct Seen {
        float order;
        const Renderer* renderer;
    };

    void DrawView(const Camera& camera, class Display& display);

    RenderView eye_;
    std::vector<Seen> seen_;
    std::vector<std::shared_ptr<const Texture>> toPreload_;
    bool warmsUp_ = false;
};

} // namespace engine
