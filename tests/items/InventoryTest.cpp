/*
 * Drives Inventory on the saved game of the fixture: placing items under a carry limit, making
 * rewards, deleting keys, and what death takes and a new run needs. What the bag may not or cannot
 * hold goes on to the storage, and the tips collected in told show what the player learns of it.
 * Besides the cells, the tests watch bagItemCountDict and PropBarDatas, which have to follow what
 * is put in and taken out.
 */
#include "game/items/Inventory.h"

#include "tests/items/SavedGame.h"

namespace game {
namespace {

class InventoryTest : public SavedGameTest {
protected:
    template <class Kind> static std::shared_ptr<Kind> Piece(bool purified) {
        auto piece = std::make_shared<Kind>();
        piece->Purified = purified;
        return piece;
    }
    // The limit comes through the buff: its NumLimitType names a talent, and the fixture's row for
    // that talent gives kCarryLimit. Without the emplace there would be no buff and so no limit.
    static MedicineData Limited() {
        MedicineData medicine;
        medicine.buffInfo.emplace().NumLimitType = TalentType::TT_HEAL_MUSHROOM;
        return medicine;
    }
    BagData& Bag() { return *game.CurrentBag(); }

    // The base class is built first, so game already refers to an installed saved game here.
    Inventory inventory{game};
};

TEST_F(InventoryTest, PlacesWithinTheCarryLimit) {
    // With 8 held and 5 given, 2 fill the bag up to the limit of 10, 1 takes the last room in the
    // storage and 2 are lost; the tip then tells of the loss instead of the limit. With 12 held
    // the surplus stays in the bag and all 5 go to the storage. A full bag sends items there too,
    // with the same tip as the limit.
    const struct {
        int held, given, storageRoom, inBag, inStorage;
        std::string told;
        bool isBagFull = false;
    } cases[] = {
        {4, 6, 99, 10, 0, ""},       {7, 5, 99, 10, 2, "limit"}, {10, 5, 99, 10, 5, "limit"},
        {12, 5, 99, 12, 5, "limit"}, {8, 5, 1, 10, 1, "lost 2"}, {0, 3, 99, 0, 3, "limit", true},
    };
    for (const auto& c : cases) {
        Bag() = BagData();
        game.StorageItems = StorageData();
        game.bagItemCountDict.clear();
        told.clear();
        // This call does not look at the limit, which is how a case can start with 12 held.
        inventory.PutBagItemsIntoBag(Limited(), c.held);
        // Rings do not stack, so one for each empty cell fills the bag.
        if (c.isBagFull) inventory.PutBagItemsIntoBag(RingData(), inventory.Bag().EmptyCells());
        MedicineData other;
        other.enumSubType = 9;
        other.ID = 60009;
        // Another subtype and ID keep this medicine from stacking with the limited one. It fills
        // 23 of the 24 cells, and the next line leaves room for exactly storageRoom units in the
        // last.
        inventory.PutBagItemsIntoStorage(other, 23 * 99);
        inventory.PutBagItemsIntoStorage(Limited(), 99 - c.storageRoom);

        inventory.PutWithinCarryLimit(Limited(), c.given);
        EXPECT_EQ(inventory.Bag().GetTotalNum(60000), c.inBag);
        EXPECT_EQ(game.bagItemCountDict[60000], c.inBag);
        EXPECT_EQ(inventory.Storage().GetTotalNum(60000), 99 - c.storageRoom + c.inStorage);
        EXPECT_EQ(told, c.told.empty() ? std::vector<std::string>() : std::vector{c.told});
    }
}

TEST_F(InventoryTest, LimitsOnlyWhatHasABuffWithALimit) {
    EXPECT_EQ(inventory.HasLimit(Limited()), kCarryLimit);
    EXPECT_EQ(inventory.HasLimit(MushroomData()), std::nullopt);
    EXPECT_EQ(inventory.HasLimit(MaterialData()), std::nullopt);
}

TEST_F(InventoryTest, CountsForTheBarWhatFoundRoomAndWhatLeft) {
    // Five units more than 24 cells of 99 can hold: the count must show what was placed, not what
    // was asked for.
    inventory.PutBagItemsIntoBag(MedicineData(), 24 * 99 + 5);
    EXPECT_EQ(game.bagItemCountDict[60000], 24 * 99);
    EXPECT_EQ(game.PropBarDatas[0]->ID, 60000);
    inventory.DecreaseItemsByID(60000, 24 * 99 + 5);
    // Asking with contains matters, since the subscript would itself create an entry of zero.
    // Removing five more than are held must erase the entry, not leave a negative count.
    EXPECT_FALSE(game.bagItemCountDict.contains(60000));
    EXPECT_FALSE(game.PropBarDatas[0]);
}

TEST_F(InventoryTest, PurifiesRewards) {
    inventory.PutRewardBagItemsIntoBagWithCheck(std::make_shared<RingData>(), 1);
    EXPECT_TRUE(std::dynamic_pointer_cast<RingData>(Bag().tabs[0].grids[0][0])->Purified);
}

TEST_F(InventoryTest, DeletesKeysButNotTheWatch) {
    using GlobalEnums::StoryPropType;
    StoryPropData prop;
    // The elevator key comes twice to show that deleting does not stop at the first of a kind. The
    // four props share one ID, so only the subtype tells them apart.
    for (StoryPropType kind : {StoryPropType::ElevatorKeyStoryProp, StoryPropType::BoxKeyStoryProp,
                               StoryPropType::IwatchStoryProp, StoryPropType::ElevatorKeyStoryProp}) {
        prop.enumSubType = int(kind);
        inventory.StoryBag().Put(prop, 1);
    }
    EXPECT_TRUE(inventory.HasKey(StoryPropType::BoxKeyStoryProp));
    inventory.DeleteAllKeys();
    EXPECT_FALSE(inventory.HasKey(StoryPropType::ElevatorKeyStoryProp));
    EXPECT_FALSE(inventory.HasKey(StoryPropType::BoxKeyStoryProp));
    EXPECT_TRUE(inventory.HasKey(StoryPropType::IwatchStoryProp));
}

TEST_F(InventoryTest, DeathLeavesPurifiedPiecesAndMaterials) {
    GiveRows<Equipment_Equipment>({
        {.ID = 50000, .Quality = 1, .MaleAvatarPath = "m/sword/", .FemaleAvatarPath = "f/sword/"},
        {.ID = 54000, .Quality = 1, .MaleAvatarPath = "m/shirt/", .FemaleAvatarPath = "f/shirt/"},
    });
    Bag().hat = Piece<HatData>(false);
    Bag().ring = Piece<RingData>(true);
    Bag().weapon = Piece<WeaponData>(false);
    Bag().clothes = Piece<ClothesData>(false);
    inventory.PutBagItemsIntoBag(*Piece<ShoesData>(true), 1);
    inventory.PutBagItemsIntoBag(*Piece<ShoesData>(false), 1);
    inventory.PutBagItemsIntoBag(MedicineData(), 3);
    inventory.PutBagItemsIntoBag(MaterialData(), 7);
    // Three matches what is left below: the purified ring, the purified shoes and the stack of
    // materials.
    EXPECT_EQ(inventory.CheckCanCarryItem().size(), 3u);

    inventory.DeleteUnpurifiedItems();
    EXPECT_FALSE(Bag().hat);
    EXPECT_TRUE(Bag().ring);
    EXPECT_FALSE(Bag().legGuard);
    // The lost weapon and clothes are replaced by purified ones made from the rows above, and the
    // look of the role has to follow.
    EXPECT_EQ(Bag().weapon->AvatarPath, "m/sword/");
    EXPECT_EQ(Bag().clothes->AvatarPath, "f/shirt/");
    EXPECT_TRUE(Bag().weapon->Purified && Bag().clothes->Purified);
    EXPECT_EQ(game.CurrentRole()->avatarData.Clothes.Path, "f/shirt/");
    EXPECT_EQ(inventory.Bag().GetTotalNum(57000), 1);
    EXPECT_EQ(inventory.Bag().GetTotalNum(60000), 0);
    EXPECT_EQ(inventory.Bag().GetTotalNum(67000), 7);
    // Shoes and materials are still in the bag, but they have no entry in this dictionary.
    EXPECT_TRUE(game.bagItemCountDict.empty());
}

TEST_F(InventoryTest, NobodyGoesInWithoutClothesAndWeapon) {
    GiveRows<Equipment_Equipment>({
        {.ID = 50031, .Quality = 1, .MaleAvatarPath = "m/fists/"},
        {.ID = 54000, .Quality = 1, .FemaleAvatarPath = "f/shirt/"},
        {.ID = 56000, .Quality = 1, .FemaleAvatarPath = "f/jeans/"},
    });
    Bag().weapon = Piece<WeaponData>(false);
    inventory.AddNewbieSuit();
    // A weapon already worn is kept as it is; only the empty slot of the second call is filled
    // with the one from row 50031.
    EXPECT_FALSE(Bag().weapon->Purified);
    Bag().weapon.reset();
    inventory.AddNewbieSuit();
    const AvatarAttachmentAttributes& look = game.CurrentRole()->avatarData;
    EXPECT_EQ(look.Clothes.Path + look.Trousers.Path + look.Weapon.Path, "f/shirt/f/jeans/m/fists/");
    EXPECT_TRUE(Bag().weapon->Purified && Bag().clothes->Purified && Bag().legGuard->Purified);
}

} // namespace
} // namespace game
