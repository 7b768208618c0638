/*
 * Passes a component's starts and routines on to its object's world, and copes with having no
 * object.
 */
#include "engine/scene/Component.h"

#include "engine/scene/World.h"

namespace engine {

World* Component::GetWorld() const {
    return owner_ ? owner_->GetWorld() : nullptr;
}

bool Component::Destroyed() const {
    return owner_ && owner_->Destroyed();
}

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    // A component that was disabled when shown was not queued for OnStarted, so enabling it must
    // do that.
    if (shown_ && !started_) GetWorld()->callbacks_.WaitForStart(*this);
}

bool Component::Running() const {
    return enabled_ && owner_ && owner_->activeInHierarchy_ && !owner_->destroyed_;
}

void Component::StartRoutine(Routine routine) {
    if (!owner_) return routine.RunToFirstPause();
    if (!owner_->activeInHierarchy_ || owner_->destroyed_) return;
    // Set first, because the routine runs at once and may hide its own object; StopRoutines would
    // then return early without the flag.
    hasRoutines_ = true;
    GetWorld()->routines_.Start(std::move(routine), *this);
}

void Component::StopRoutines() {
    if (!hasRoutines_) return;
    hasRoutines_ = false;
    GetWorld()->routines_.Stop(*this);
}

} // namespace engine
