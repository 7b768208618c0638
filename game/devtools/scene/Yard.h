#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/RigPlayer.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

// The yard: a small scene to try things in, with one of everything that the engine offers. Its keeper walks
// about, a chest opens for him, and a dialog has one of each widget.

namespace game {

/// Walks toward the finger that lies on the ground.
class YardKeeper final : public engine::Component {
public:
    void OnStarted() override;
    void OnStep(float seconds) override;
    void OnFrame(float seconds) override;

    FIELDS(YardKeeper, ground, figure, speed)

private:
    /// Returns the point of the floor under a screen position.
    glm::vec3 FloorAt(glm::vec2 place) const;

    /// The widget that receives touches on the ground.
    engine::Ref<engine::Object> ground;
    engine::Ref<engine::RigPlayer> figure;
    float speed = 3.2f;

    std::optional<glm::vec2> finger_;
};

/// Opens while somebody stands before it, and creaks.
class YardChest final : public engine::Component {
public:
    void OnContactBegin(engine::Collider&, engine::Collider&) override { Turn(1); }
    void OnContactEnd(engine::Collider&, engine::Collider&) override { Turn(-1); }

    FIELDS(YardChest, lid, creak)

private:
    void Turn(float speed);

    engine::Ref<engine::ClipPlayer> lid;
    engine::Ref<engine::SoundSource> creak;
};

/// Names the keeper and sets how loud the chest is.
class YardDialog final : public engine::Component {
public:
    void OnStarted() override;

    FIELDS(YardDialog, window, open, close, start, name, nameOverHead, volume, volumeText, creak)

private:
    engine::Ref<engine::Object> window;
    engine::Ref<engine::Button> open;
    engine::Ref<engine::Button> close;
    engine::Ref<engine::Button> start;
    engine::Ref<engine::InputField> name;
    engine::Ref<engine::Label> nameOverHead;
    engine::Ref<engine::Slider> volume;
    engine::Ref<engine::Text> volumeText;
    engine::Ref<engine::SoundSource> creak;
};

} // namespace game
