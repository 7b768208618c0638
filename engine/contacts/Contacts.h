#pragma once

#include "engine/contacts/Collider.h"
#include "engine/scene/World.h"

#include <vector>

// Detects contacts on the floor. In each physics step the body moves; then the components of the two objects are
// notified: first of all contacts that end, then of all that begin, then of all that continue, oldest first. Contacts
// that begin in the same step are ordered by the colliders' creation.
//
//   circle     box       notified
//   solid      solid     both, the body first
//   solid      sensor    the box
//   sensor     sensor    the circle
//
// A contact begins at a gap of 0.01 or less and ends above 0.03, so that it lasts while the body slides along a wall.
// If a side is hidden, disabled or destroyed, the contact is dropped without an end. Listeners may destroy, hide and
// move whatever they want; pending notifications about a collider that is gone by then are skipped.

namespace engine {

class Contacts : public System {
public:
    void Add(Body& body) { bodies_.push_back(&body); }
    void Add(CircleCollider& circle) { circles_.push_back(&circle); }
    void Add(BoxCollider& box) { boxes_.push_back(&box); }
    /// Returns all boxes of the world, hidden ones included. Some entries may be null.
    const std::vector<Ref<BoxCollider>>& Boxes() const { return boxes_; }
    /// Drops the collider's contacts.
    void Drop(const Collider& collider);

    void Step(World& world, float seconds) override;

private:
    struct Contact {
        Ref<CircleCollider> circle;
        Ref<BoxCollider> box;
    };

    /// A box that takes part in the running step.
    struct Placed {
        BoxCollider* box;
        Rectangle footprint;
    };

    void PlaceBoxes();
    void Move(Body& body, float seconds);
    void FindContacts();
    bool InContact(const CircleCollider& circle, const BoxCollider& box) const;
    void Notify(const std::vector<Contact>& contacts, void (Component::*callback)(Collider&, Collider&));

    std::vector<Ref<Body>> bodies_;
    std::vector<Ref<CircleCollider>> circles_;
    std::vector<Ref<BoxCollider>> boxes_;
    std::vector<Contact> contacts_;

    std::vector<Placed> placed_;
    std::vector<Rectangle> nearSolids_;
    std::vector<Contact> ended_;
    std::vector<Contact> begun_;
    std::vector<Contact> lasting_;
};

} // namespace engine
