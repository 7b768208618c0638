/*
 * Shows the text of one condition on a button and passes that row's ID to choiceResult on a click;
 * a failed lookup stores kNoCondition, which holds the event back.
 */
#include "game/exploration/screens/BranchChoice.h"

#include "engine/scene/ComponentType.h"
#include "game/designdata/rows/FloorRows.h"

namespace game {

REGISTER_COMPONENTS(BranchChoice)

void BranchChoice::OnCreated() {
    BranchChoiceBtn->clicked.Add([this] { OnButtonClick(); });
}

void BranchChoice::LoadConditionData(int conditionID) {
    const Condition_Condition* row = Condition_Condition::GetData(conditionID);
    conditionID_ = row ? row->ID : kNoCondition;
    ConditionContentText->text = row ? row->ConditionContent : "";
}

void BranchChoice::OnButtonClick() {
    if (conditionID_ != kNoCondition) choiceResult.Raise(conditionID_);
}

} // namespace game
