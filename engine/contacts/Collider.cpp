/*
 * Registers shapes and bodies with the world's Contacts on creation, and derives their place on
 * the floor from their object's transform. A hidden collider loses its contacts but stays
 * registered.
 */
#include "engine/contacts/Collider.h"

#include "engine/contacts/Contacts.h"
#include "engine/scene/Object.h"

namespace engine {

void Collider::OnHidden() {
    GetWorld()->Get<Contacts>().Drop(*this);
}

void BoxCollider::OnCreated() {
    GetWorld()->Get<Contacts>().Add(*this);
}

Rectangle BoxCollider::Footprint() const {
    const glm::mat4& toWorld = Owner()->Place().ToWorld();
    const auto onFloor = [](const glm::vec4& v) { return glm::vec2(v.x, v.z); };
    const glm::vec2 middle = onFloor(toWorld * glm::vec4(center, 1));
    // This is the full extent, which the return halves. A box of size (2, 1, 4) turned a quarter
    // about y has its z edge along x and so covers 4 by 2.
    const glm::vec2 half = glm::abs(onFloor(toWorld[0]) * size.x) + glm::abs(onFloor(toWorld[1]) * size.y) +
                           glm::abs(onFloor(toWorld[2]) * size.z);
    return {middle - half / 2.0f, middle + half / 2.0f};
}

void CircleCollider::OnCreated() {
    GetWorld()->Get<Contacts>().Add(*this);
}

glm::vec2 CircleCollider::Center() const {
    const glm::vec3 position = Owner()->Place().Position();
    return {position.x, position.z};
}

void Body::OnCreated() {
    GetWorld()->Get<Contacts>().Add(*this);
}

} // namespace engine
