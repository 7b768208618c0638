/*
 * Checks that ResManager finds a row's table and path from the design ID alone, using three tables
 * of one row each. The battle flag chooses between the monster's two paths and the male flag
 * between the equipment's two.
 */
#include "game/core/resources/ResManager.h"

#include "game/designdata/Sheets.h"
#include "tests/items/Tables.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ResManager, FindsPathsByDesignId) {
    GiveRows<Monster_Monster>({{.ID = 30005, .ExplorePath = "walk", .BattlePath = "fight"}});
    GiveRows<Equipment_Equipment>({{.ID = 54001, .MalePath = "him", .FemalePath = "her"}});
    GiveRows<Item_Item>({{.ID = 45071, .Path = "event"}});
    using Path = std::optional<std::string>;
    const struct {
        int id;
        bool battle, male;
        Path path;
    } cases[] = {
        {30005, false, true, "walk"}, {30005, true, true, "fight"}, {54001, false, true, "him"},
        {54001, false, false, "her"}, {45071, true, true, "event"}, {30006, false, true, {}},
        {9999, false, true, {}},      {80000, false, true, {}},     {-5, false, true, {}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ResManager::GetTablePath(c.id, c.battle, c.male), c.path) << c.id;
        // An ID exists exactly when it has a path: 30006 is next to the monster's 30005 and still
        // has neither.
        EXPECT_EQ(ResManager::TableExists(c.id), c.path.has_value()) << c.id;
    }
    EXPECT_EQ(ResManager::GetTableName(45071), "Item_Item");
    EXPECT_EQ(ResManager::GetTableName(80000), std::nullopt);
}

} // namespace
} // namespace game
