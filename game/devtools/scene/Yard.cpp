/*
 * A finger on the ground widget leaves a screen position behind. Each step turns it into a point
 * of the floor and a velocity for the keeper's body, and each frame picks the figure's animation
 * and facing from that velocity. The chest plays a single clip in both directions, and the
 * dialog's handlers write straight into the widgets and the sound that they control.
 */
#include "game/devtools/scene/Yard.h"

#include "engine/contacts/Collider.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/World.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(YardKeeper, YardChest, YardDialog)

using namespace engine;

// YardKeeper

void YardKeeper::OnStarted() {
    auto& touches = ground->GetOrAdd<PointerEvents>();
    const auto follow = [this](const PointerEvent& event) { finger_ = event.position; };
    touches.On(PointerAction::Down).Add(*this, follow);
    touches.On(PointerAction::Drag).Add(*this, follow);
    touches.On(PointerAction::Up).Add(*this, [this](const PointerEvent&) { finger_.reset(); });
}

// Follows the camera's ray to height 0. From height 10 with ray.y = -2 the factor is -5, so the
// point is from + 5 * ray. A level ray has no such point.
glm::vec3 YardKeeper::FloorAt(glm::vec2 place) const {
    const Camera& camera = *GetWorld()->FindWithTag(Tag_MainCamera)->Get<Camera>();
    const glm::vec3 from = camera.Position();
    const glm::vec3 ray = camera.ScreenToWorld({place, 1}) - from;
    return from - ray * (from.y / ray.y);
}

void YardKeeper::OnStep(float) {
    constexpr float near = 0.1f;
    Body& body = *Owner()->Get<Body>();
    // Cleared first, so that the keeper stands still once the finger is lifted or he is within 0.1
    // of it.
    body.velocity = glm::vec3(0);
    if (!finger_) return;
    glm::vec3 way = FloorAt(*finger_) - Owner()->Place().Position();
    way.y = 0;
    if (glm::length(way) > near) body.velocity = glm::normalize(way) * speed;
}

void YardKeeper::OnFrame(float) {
    const glm::vec3 velocity = Owner()->Get<Body>()->velocity;
    const std::string wanted = velocity == glm::vec3(0) ? "idle" : "walk";
    const RigTrack::Entry* current = figure->Track().Current();
    if (!current || current->name != wanted) figure->Track().Set(wanted, true);
    // The figure is drawn facing left.
    if (velocity.x != 0) figure->Owner()->Place().SetLocalScale({velocity.x > 0 ? -1 : 1, 1, 1});
}

// YardChest

void YardChest::Turn(float speed) {
    lid->State("Open")->speed = speed;
    lid->Play("Open");
    creak->Play();
}

// YardDialog

void YardDialog::OnStarted() {
    const auto show = [this](bool shown) { return [this, shown] { window->SetActive(shown); }; };
    open->clicked.Add(*this, show(true));
    close->clicked.Add(*this, show(false));
    start->clicked.Add(*this, show(false));
    name->changed.Add(*this, [this](const std::string& typed) { nameOverHead->text = typed; });
    // `words` is a copy of the pattern, taken before the first result overwrites the text.
    volume->changed.Add(*this, [this, words = volumeText->text](float value) {
        volumeText->text = Format(words, std::lround(value));
        creak->volume = value / volume->Maximum();
    });
    // Brings the text and the loudness in line with the slider before anybody moves it.
    volume->changed.Raise(volume->Value());
}

} // namespace game
