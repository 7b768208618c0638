#include "game/records/GameProgressData.h"
#include "tests/net/RecordedAnalytics.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using Value = AnalyticsEvent::Value;

TEST(Analytics, NamesTheRoleInEveryEvent) {
    const RecordedAnalytics analytics;
    StatAndAnalysisMgr::Init();
    StatAndAnalysisMgr::ScreenVisit("check_update_panel");
    EXPECT_THAT(analytics.Events(), IsEmpty()) << "nobody is signed in";

    auto savedGame = std::make_unique<GameProgressData>();
    savedGame->UserID = 7;
    savedGame->CurrentRoleIdx = 2;
    GameProgressData::Install(std::move(savedGame));
    StatAndAnalysisMgr::ScreenVisit("bag_panel", "PT_BAG");
    StatAndAnalysisMgr::LevelStart(4, "main");
    StatAndAnalysisMgr::IncMaxFloor(4);
    GameProgressData::Install(nullptr);

    const auto& events = analytics.Events();
    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[0].name, "screen_visit");
    EXPECT_THAT(events[0].values, ElementsAre(Value("bag_panel")));
    EXPECT_THAT(events[0].parameters,
                ElementsAre(Pair("role_idx", Value(2)), Pair("ui_param", Value("PT_BAG")), Pair("user_id", Value(7))));
    EXPECT_THAT(events[1].values, ElementsAre(Value(4), Value("main")));
    EXPECT_EQ(events[2].parameters.at("max_floor"), Value(4));
}

} // namespace
} // namespace game
