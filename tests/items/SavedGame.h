#pragma once

#include "game/designdata/Localization.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/items/Talents.h"
#include "game/records/GameNews.h"
#include "game/records/GameProgressData.h"
#include "tests/items/Tables.h"

#include <gtest/gtest.h>

// For tests: a saved game with one role in play, the few tables that items need, and a record of the tips shown.

namespace game {

class SavedGameTest : public testing::Test {
protected:
    static constexpr int kCarryLimit = 10;

    SavedGameTest() {
        GiveRows<Talent_Talent>({
            {.ID = int(TalentType::TT_HUNGRY), .Balancer = {{80, 90}}},
            {.ID = int(TalentType::TT_LUCKY), .Balancer = {{0, 20}}},
            {.ID = int(TalentType::TT_HEAL_MUSHROOM), .Balancer = {{kCarryLimit}}},
        });
        TalentDataManager::Instance().LoadTalentTable();
        LocalizationMgr::Read("Term,,English,Simplified,Traditional\n"
                              "TEXT_ITEMNUMLIMITREACHED,,limit,limit,limit\n"
                              "TEXT_STORAGENOTENOUGH,,lost {0},lost {0},lost {0}\n"
                              "ATTRIB_ATTACK,,Attack,Attack,Attack\n"
                              "ATTRIB_ANTIBURN,,Fireproof,Fireproof,Fireproof\n"
                              "TEXT_COIN,,c,c,c\n"
                              "TEXT_DIAMOND,,d,d,d\n");
        game.Roles[0].emplace().ID = 20000;
        game.BagItems[0].emplace();
        game.TalentProgress[0].emplace();
        tips = News().Tip.Add([this](const std::string& tip) { told.push_back(tip); });
    }
    ~SavedGameTest() override {
        News().Tip.Remove(tips);
        GameProgressData::Install(nullptr);
        // A later test of the whole game must not find these few talents in the cache.
        TalentDataManager::Instance() = {};
    }

    GameProgressData& game = Fresh();
    std::vector<std::string> told;

private:
    static GameProgressData& Fresh() {
        GameProgressData::Install(std::make_unique<GameProgressData>());
        return *GameProgressData::Instance();
    }

    ListenerId tips;
};

} // namespace game
