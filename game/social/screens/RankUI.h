#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/social/Leaderboards.h"
#include "game/social/screens/RecycledScrollList.h"

// The Rank tab of the integrated window: four rankings, each a page with a list and the player's own line below it.
// A ranking is fetched whenever its tab is chosen; after a failure its page keeps what it showed before.

namespace game {

/// One line of a ranking.
class RankContent final : public Component {
public:
    void LoadData(const RankingLine& line);

    FIELDS(RankContent, RankText, NameText, ValueText, FloorLevelText, medal, medalColors)

private:
    Ref<Text> RankText, NameText, ValueText, FloorLevelText;
    /// Lies behind the rank of the first places, which have a colour each.
    Ref<Image> medal;
    std::vector<Color> medalColors;
};

class RankScroRect final : public RecycledScrollList {
public:
    /// Fetches the ranking and shows it from the top.
    void InitAllData();
    /// Does nothing: InitAllData fills the player's own line.
    void LoadMyData() {}

    FIELDS_AFTER(RecycledScrollList, RankScroRect, type, ownLine)

private:
    void LoadRow(Object& row, int index) override { row.Get<RankContent>()->LoadData(CurrentRankList[index]); }

    RankType type = RankType::FloorRank;
    Ref<RankContent> ownLine;

    std::vector<RankingLine> CurrentRankList;
};

/// The four tabs.
class RankControl final : public Component {
public:
    Event<RankType> changedType;

    void OnCreated() override;

    FIELDS(RankControl, FloorRank, PlayerKillRank, HateKillRank, BattlePowerRank)

private:
    Ref<Toggle> FloorRank, PlayerKillRank, HateKillRank, BattlePowerRank;
};

class RankUI final : public Component {
public:
    void ChangedType(RankType type);

    /// Fills the floor ranking.
    void OnStarted() override;

    FIELDS(RankUI, rankControl, FloorRankPanle, KillHaterPanel, HaterKillPanel, BattlePowerPanel)

private:
    Ref<RankControl> rankControl;
    /// Each page holds one RankScroRect.
    Ref<Object> FloorRankPanle, KillHaterPanel, HaterKillPanel, BattlePowerPanel;
};

} // namespace game
