#pragma once

#include "engine/base/VectorValues.h"
#include "engine/contacts/Plane.h"
#include "engine/scene/Component.h"

// A shape on the floor plane. Contacts are detected between the circles of the one moving body and the boxes of
// everything else (see Contacts.h), and reported to the components of the two objects.

namespace engine {

class Collider : public Component {
public:
    /// A sensor reports contacts but blocks nothing.
    bool sensor = false;
    FIELDS(Collider, sensor)

    void OnHidden() override;
};

/// An upright box. It follows its object, and may be turned by quarter turns.
class BoxCollider : public Collider {
public:
    glm::vec3 center{0};
    glm::vec3 size{1};
    /// False for a box without contacts, which only gives a size for picking or for placing something on it.
    bool touches = true;
    FIELDS_AFTER(Collider, BoxCollider, center, size, touches)

    /// Returns the box's rectangle on the floor, in x and z.
    Rectangle Footprint() const;

    void OnCreated() override;
};

/// A circle around its object, which has a Body or is a descendant of one.
class CircleCollider : public Collider {
public:
    float radius = 0.5f;
    FIELDS_AFTER(Collider, CircleCollider, radius)

    /// Returns the centre on the floor, in x and z.
    glm::vec2 Center() const;

    void OnCreated() override;
};

/// Moves its object over the floor, at the velocity last set. Solid boxes block it, and it slides along them. Code may
/// also set the object's position, through walls.
class Body : public Component {
public:
    /// Units a second; y is not used.
    glm::vec3 velocity{0};
    FIELDS(Body)

    void OnCreated() override;
};

} // namespace engine
