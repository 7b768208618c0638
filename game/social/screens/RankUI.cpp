/*
 * Shows four rankings, one page at a time. RankControl turns a tab that is switched on into a
 * RankType, and RankUI shows the page of that type and has its list fetch and fill itself. The
 * floor ranking is loaded once at the start, without a tab being chosen.
 */
#include "game/social/screens/RankUI.h"

#include "game/exploration/scene/BattleManager.h"
#include "game/net/StatAndAnalysisMgr.h"
#include "game/social/PlayerText.h"

namespace game {

REGISTER_COMPONENTS(RankContent, RankScroRect, RankControl, RankUI)

void RankContent::LoadData(const RankingLine& line) {
    RankText->text = line.rank;
    NameText->text = ToPlainLine(line.name, kLongestName);
    ValueText->text = line.value;
    FloorLevelText->text = line.floor;
    // The rank arrives as text. If it isn't a number it counts as 0, which has no medal. With
    // three colours, place 3 takes medalColors[2] and place 4 hides the medal.
    const int place = ParseNumber<int>(line.rank).value_or(0);
    const bool hasMedal = place >= 1 && place <= int(medalColors.size());
    medal->SetEnabled(hasMedal);
    if (hasMedal) medal->color = medalColors[place - 1];
}

void RankScroRect::InitAllData() {
    // A failed fetch skips both assignments, so the old lines and the player's own line stay. Fill
    // still scrolls back to the top.
    if (auto ranking = FetchRanking(type, *GameProgressData::Instance())) {
        CurrentRankList = std::move(ranking->lines);
        ownLine->LoadData(ranking->own);
    }
    Fill(int(CurrentRankList.size()));
}

void RankControl::OnCreated() {
    const auto bind = [this](Toggle& toggle, RankType type) {
        toggle.changed.Add(*this, [this, type](bool isOn) {
            if (!isOn) return;
            BattleManager::Instance().PlayUISFX(UISFXType::ButtonClick);
            changedType.Raise(type);
        });
    };
    bind(*FloorRank, RankType::FloorRank);
    bind(*PlayerKillRank, RankType::PlayerKill);
    bind(*HateKillRank, RankType::HateKill);
    bind(*BattlePowerRank, RankType::BattlePower);
}

void RankUI::OnStarted() {
    rankControl->changedType.Add(*this, [this](RankType type) { ChangedType(type); });
    FloorRankPanle->GetBelow<RankScroRect>()->InitAllData();
}

void RankUI::ChangedType(RankType type) {
    constexpr const char* kScreenNames[] = {"floor_rank_panel", "kill_hater_panel", "hater_kill_panel",
                                            "battle_power_panel"};
    // RankType's value is the index here and in kScreenNames, so both arrays must keep the order
    // of the enumerators. A value beyond them throws at pages.at.
    const std::array<Object*, 4> pages{FloorRankPanle, KillHaterPanel, HaterKillPanel, BattlePowerPanel};
    Object* chosen = pages.at(int(type));
    for (Object* page : pages) page->SetActive(page == chosen);
    chosen->GetBelow<RankScroRect>()->InitAllData();
    StatAndAnalysisMgr::ScreenVisit(kScreenNames[int(type)]);
}

} // namespace game
