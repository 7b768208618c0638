#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/social/screens/Talent2Icon.h"

#include <array>
#include <map>

// The talent window: three tabs with a tree each, the tip of the selected icon, and the buttons to awaken and to
// reset. Each profession names its own three trees; a tree is instantiated when a role first needs it.

namespace game {

/// The three tabs.
class Talent2ToggleControl final : public Component {
public:
    Event<TalentCategory> changeType;

    TalentCategory Category() const;
    void SetCategory(TalentCategory category);
    void ShowRedPoint(TalentCategory category, bool isShow);

    void OnCreated() override;

    FIELDS(Talent2ToggleControl, BattleTalentTog, ExploreTalentTog, PropTalentTog, BattleRedPointImage,
           ExploreRedPointImage, PropRedPointImage)

private:
    Toggle& ToggleOf(TalentCategory category) const;

    Ref<Toggle> BattleTalentTog, ExploreTalentTog, PropTalentTog;
    Ref<Object> BattleRedPointImage, ExploreRedPointImage, PropRedPointImage;
};

class UITalent2Panel final : public Component {
public:
    /// Returns to the battle tab with nothing selected, and refreshes everything for the current role.
    void Init();
    /// Shows a red point on each tab that has something to awaken, and on the talent button if any has.
    void UpdateRedPoints();
    int CanAwakeNum() const { return canAwakeNum; }

    void OnCreated() override;

    FIELDS(UITalent2Panel, talentToggleControl, talentPointText, operationButton, resetButton, closeButton, tipTitle,
           tipText1, tipText2, tipIcon, noSelectionHint, scrollArea, lineTemplate, balancerTalentIconAreas,
           attackerTalentIconAreas, defenderTalentIconAreas, indignantTalentIconAreas, luckydogTalentIconAreas,
           collectorTalentIconAreas)

private:
    /// Indexed by TalentCategory.
    using Trees = std::array<std::shared_ptr<const Template>, 3>;

    /// Returns null for an unknown profession.
    Talent2IconArea* FindIconArea(int professionID, TalentCategory category);
    int IconAreaCanAwakeNum(const RoleTalents& talents, TalentCategory category);
    void ShowIconArea(TalentCategory category);
    void Select(Talent2Icon* icon);
    void UpdateTalentPoint();
    void UpdateInfo();

    void OnIconClick(Talent2Icon& icon);
    void OnOperationButtonClick();
    void OnResetButtonClick();
    void ResetTalentPoints();

    Ref<Talent2ToggleControl> talentToggleControl;
    Ref<Text> talentPointText, tipTitle, tipText1, tipText2;
    Ref<Button> operationButton, resetButton, closeButton;
    Ref<Talent2Icon> tipIcon;
    Ref<Object> noSelectionHint, lineTemplate;
    Ref<ScrollView> scrollArea;
    Trees balancerTalentIconAreas, attackerTalentIconAreas, defenderTalentIconAreas, indignantTalentIconAreas,
        luckydogTalentIconAreas, collectorTalentIconAreas;

    std::map<const Template*, Talent2IconArea*> areas_;
    Talent2IconArea* CurrentIconArea = nullptr;
    Talent2Icon* currentTalentIcon = nullptr;
    int canAwakeNum = 0;
};

} // namespace game
