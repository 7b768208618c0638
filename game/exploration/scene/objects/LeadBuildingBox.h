#pragma once

#include "engine/scene/Component.h"
#include "game/records/Engine.h"

namespace game {

/// A signpost that shows a hint over itself while the player is near. All signposts share one bubble.
class LeadBuildingBox final : public Component {
public:
    /// The row of Item_Item that names the hint, set by the floor builder. 0 shows no hint.
    int ID = 0;

    void OnContactBegin(Collider&, Collider&) override;
    void OnContactEnd(Collider&, Collider&) override;
    /// Hides the bubble if the floor is left from beside the signpost, which ends no contact.
    void OnDestroyed() override;

    FIELDS(LeadBuildingBox)

private:
    bool showsHint_ = false;
};

} // namespace game
