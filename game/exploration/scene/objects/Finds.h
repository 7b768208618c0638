#pragma once

#include "engine/scene/Component.h"
#include "game/records/Progress.h"
#include "game/records/Vocabulary.h"

// What lies on a floor and acts when the player walks over it.

namespace game {

/// Something to pick up.
class Prop : public Component {
public:
    /// The thing that lies there, a row of Item_Item.
    int ID = 0;
    /// The item that the player gets; 0 for none.
    int storyID = 0;

    FIELDS(Prop, ID, storyID)

    GlobalEnums::PropType propType() const;

    /// Lies there as the picture of its item.
    void OnCreated() override;
};

/// Explains something with a text and a picture, once.
class TipTrigger : public Component {
public:
    /// The text and picture, a row of Tutorial_TipUI.
    int tipID = 0;
    /// What has been explained then.
    TutorialFlag flag = TutorialFlag::TF_NONE;

    FIELDS(TipTrigger, tipID, flag)

    bool ShouldPopTip() const;
    void SaveStatus();
};

} // namespace game
