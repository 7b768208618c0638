/*
 * Moves bodies among solid boxes and keeps the list of touching circle and box pairs from one step
 * to the next. Step places the boxes, moves the bodies against those footprints, sorts the pairs
 * into ended, begun and lasting, and only then calls listeners. The entries are weak references,
 * so objects may vanish between steps or during the callbacks; Drop forgets pairs at once.
 */
#include "engine/contacts/Contacts.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace engine {

namespace {

constexpr float kBeginGap = 0.01f;
constexpr float kEndGap = 0.03f;

template <class T> void EraseGone(std::vector<Ref<T>>& list) {
    std::erase_if(list, [](const Ref<T>& entry) { return !entry.Get(); });
}

bool Runs(const Component* component) {
    return component && component->Running();
}

bool TakesPart(const BoxCollider* box) {
    return Runs(box) && box->touches;
}

float GapBetween(const CircleCollider& circle, const Rectangle& footprint) {
    return Gap(circle.Center(), circle.radius, footprint);
}

/// Calls a contact callback on each component of `own`'s object. Stops if a callback disables either collider.
void NotifySide(Collider& own, Collider& other, void (Component::*callback)(Collider&, Collider&)) {
    const Object& object = *own.Owner();
    // The index and the size are read anew on each turn, so a callback may add components without
    // breaking the loop.
    for (std::size_t i = 0; i < object.Components().size(); ++i) {
        if (!own.Running() || !other.Running()) return;
        Component& component = *object.Components()[i];
        if (component.Ready()) Guarded([&] { (component.*callback)(own, other); });
    }
}

} // namespace

// Changes only contacts_. Notify walks the three result lists instead, so a listener may hide a
// collider in the middle of a round.
void Contacts::Drop(const Collider& collider) {
    std::erase_if(contacts_, [&](const Contact& contact) {
        return contact.circle.Get() == &collider || contact.box.Get() == &collider;
    });
}

void Contacts::Step(World&, float seconds) {
    // The loops below dereference the entries unchecked, so dead ones must go first. The raw
    // pointers in placed_ are used only before the first callback.
    EraseGone(bodies_);
    EraseGone(circles_);
    EraseGone(boxes_);
    PlaceBoxes();
    for (const Ref<Body>& body : bodies_)
        if (body->Running()) Move(*body, seconds);
    FindContacts();
    Notify(ended_, &Component::OnContactEnd);
    Notify(begun_, &Component::OnContactBegin);
    Notify(lasting_, &Component::OnContactStay);
}

void Contacts::PlaceBoxes() {
    placed_.clear();
    for (const Ref<BoxCollider>& box : boxes_)
        if (TakesPart(box)) placed_.push_back({box, box->Footprint()});
}

void Contacts::Move(Body& body, float seconds) {
    const auto* circle = body.Owner()->Get<CircleCollider>();
    if (!Runs(circle)) return;
    const glm::vec2 from = circle->Center();
    const glm::vec2 move = glm::vec2(body.velocity.x, body.velocity.z) * seconds;

    // One wall may push the circle against another, so all walls within reach are collected.
    const float reach = glm::length(move) + 2 * circle->radius;
    nearSolids_.clear();
    for (const auto& [box, footprint] : placed_)
        if (!box->sensor && Gap(from, reach, footprint) < 0) nearSolids_.push_back(footprint);

    const glm::vec2 to = Slide(from, circle->radius, move, nearSolids_);
    if (to == from) return;
    Transform& place = body.Owner()->Place();
    // The height is kept, as Slide knows only x and z.
    place.SetPosition({to.x, place.Position().y, to.y});
}

void Contacts::FindContacts() {
    ended_.clear();
    begun_.clear();
    lasting_.clear();
    for (const Contact& contact : contacts_) {
        // Such a pair enters neither list, and as contacts_ is rebuilt from the lists below, it
        // disappears without an end.
        if (!Runs(contact.circle) || !TakesPart(contact.box)) continue;
        // A gap of 0.02 keeps an existing contact but is too wide to begin one.
        const bool lasts = GapBetween(*contact.circle, contact.box->Footprint()) <= kEndGap;
        (lasts ? lasting_ : ended_).push_back(contact);
    }
    for (const Ref<CircleCollider>& circle : circles_) {
        if (!circle->Running()) continue;
        for (const auto& [box, footprint] : placed_) {
            // A sensor circle passes over solid boxes and meets only sensor boxes.
            if ((circle->sensor && !box->sensor) || GapBetween(*circle, footprint) > kBeginGap) continue;
            if (!InContact(*circle, *box)) begun_.push_back({circle, box});
        }
    }
    // Lasting pairs go before new ones, which keeps the list ordered by age.
    contacts_.assign(lasting_.begin(), lasting_.end());
    contacts_.insert(contacts_.end(), begun_.begin(), begun_.end());
}

bool Contacts::InContact(const CircleCollider& circle, const BoxCollider& box) const {
    return std::any_of(contacts_.begin(), contacts_.end(), [&](const Contact& contact) {
        return contact.circle.Get() == &circle && contact.box.Get() == &box;
    });
}

void Contacts::Notify(const std::vector<Contact>& contacts, void (Component::*callback)(Collider&, Collider&)) {
    for (const Contact& contact : contacts) {
        CircleCollider* circle = contact.circle;
        BoxCollider* box = contact.box;
        // Checked again for each pair, because an earlier callback may have destroyed or disabled
        // either side.
        if (!Runs(circle) || !Runs(box)) continue;
        if (circle->sensor || !box->sensor) NotifySide(*circle, *box, callback);
        if (!circle->sensor) NotifySide(*box, *circle, callback);
    }
}

} // namespace engine
