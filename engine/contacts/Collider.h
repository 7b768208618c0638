#pragma once

#include "engine/base/VectorValues.h"
#include "engine/contacts/Plane.h"
#include "engine/scene/Component.h"

// What takes up room on the floor. Contacts are found between the circles of the one body that moves
// and the boxes of everything else (see Contacts.h), and told to the components of the two objects.

namespace engine {

class Collider : public Component {
public:
    /// Stops nobody, only notices.
    bool sensor = false;
    FIELDS(Collider, sensor)

    void OnHidden() override;
};

/// An upright box. It follows its object, and may be turned by quarter turns.
class BoxCollider : public Collider {
public:
    glm::vec3 center{0};
    glm::vec3 size{1};
    /// Off for a box that only gives a size: to be picked, or for something to stand on.
    bool touches = true;
    FIELDS_AFTER(Collider, BoxCollider, center, size, touches)

    /// On the floor, in x and z.
    Rectangle Footprint() const;

    void OnCreated() override;
};

/// A circle around its object, which is a Body or lies below one.
class CircleCollider : public Collider {
public:
    float radius = 0.5f;
    FIELDS_AFTER(Collider, CircleCollider, radius)

    /// On the floor, in x and z.
    glm::vec2 Center() const;

    void OnCreated() override;
};

/// Moves its object over the floor, at the velocity last set. The boxes that are no sensors stop it, and
/// it slides along them. Code may also set the object's position, through walls.
class Body : public Component {
public:
    /// Units a second; y is not used.
    glm::vec3 velocity{0};
    FIELDS(Body)

    void OnCreated() override;
};

} // namespace engine
