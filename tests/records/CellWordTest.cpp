/*
 * Checks how a CellWord packs the IDs of three tags into 64 bits.
 */
#include "game/records/GlobalDefinition.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(CellWord, KeepsThreeIDsApart) {
    CellWord cell = 0;
    SetID(cell, ROOM_TAG, 3);
    SetID(cell, DOOR_TAG, 2);
    SetID(cell, DOOR_TAG, 5);
    SetID(cell, PLACEHOLDER_TAG, 65535);
    // The door's 16 bits hold 7, since a second SetID adds its bits to the first: 2 | 5 = 7.
    EXPECT_EQ(cell, 0xe000'0003'0007'ffff);
    EXPECT_EQ(GetID(cell, 0), -1);

    ClearTag(cell, DOOR_TAG);
    ClearTag(cell, 1);
    EXPECT_TRUE(IsRoom(cell) && !IsDoor(cell) && IsPlaceholder(cell));
    EXPECT_EQ(GetID(cell, ROOM_TAG), 3);
    EXPECT_EQ(GetID(cell, DOOR_TAG), 0);
    EXPECT_EQ(GetID(cell, PLACEHOLDER_TAG), 65535);
}

} // namespace
} // namespace game
