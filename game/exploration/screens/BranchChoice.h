#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"

namespace game {

/// The button for one branch of a random event. Templates make one with the part `BranchChoice`.
class BranchChoice final : public Component {
public:
    /// Raised by a click, with the ID of the loaded condition.
    Event<int> choiceResult;

    /// Shows a row of Condition_Condition. Without such a row the button ignores clicks.
    void LoadConditionData(int conditionID);
    /// Forgets the condition, so that clicks are ignored.
    void InitData() { conditionID_ = kNoCondition; }

    void OnCreated() override;

    FIELDS(BranchChoice, BranchChoiceBtn, ConditionContentText)

private:
    static constexpr int kNoCondition = -1;

    void OnButtonClick();

    Ref<Button> BranchChoiceBtn;
    Ref<Text> ConditionContentText;

    int conditionID_ = 0;
};

} // namespace game
