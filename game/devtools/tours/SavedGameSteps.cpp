// Steps that change what the saved game holds, and the values that read it. They work both while a save is being
// prepared and in play, where they also refresh the screen.

#include "game/battle/screens/UIExpPanel.h"
#include "game/battle/screens/UIPlayerBattleStatusPanel.h"
#include "game/core/screens/UIManager.h"
#include "game/devtools/tours/TourSteps.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/items/Inventory.h"
#include "game/items/ItemFactory.h"
#include "game/items/RoleStats.h"
#include "game/items/Talents.h"
#include "game/records/GameNews.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Utils.h"

#include <nlohmann/json.hpp>

namespace game {
namespace {

// Money and items

void AddCurrency(Tour& tour, const std::string& name, int GameProgressData::*balance) {
    // Sets the balance to the number given; it doesn't add to it. In play the event tells
    // listeners about the change, while a save in preparation needs none.
    tour.AddStep(name, [balance](Arguments& arguments) {
        TourSavedGame().*balance = arguments.Int();
        if (IsInPlay()) News().BalanceChanged.Raise();
    });
    tour.AddValue(name, [balance](Arguments&) { return ToText(TourSavedGame().*balance); });
}

// Takes one argument, the item's ID. The item is made for the current role's gender, so the step
// fails if there is no current role.
ItemPointer ReadItem(Arguments& arguments) {
    const int itemID = arguments.Int();
    ItemPointer item = GenerateBagItemDataWithID(itemID, TourRole().gender);
    Require(item != nullptr, Format("there is no item {0}", itemID));
    return item;
}

// Has to be read last: any argument that is left is taken as the count, and none means one.
int ReadCount(Arguments& arguments) {
    return arguments.Empty() ? 1 : arguments.Int();
}

void GiveItem(Arguments& arguments) {
    const ItemPointer item = ReadItem(arguments);
    const int count = ReadCount(arguments);
    Inventory inventory;
    // Story props have a bag of their own. Both calls return how many they placed, so asking for 5
    // where 3 fit fails with "room for 3 only".
    const int placed = item->enumType == EnumType::StoryProp ? inventory.StoryBag().Put(*item, count)
                                                             : inventory.PutBagItemsIntoBag(*item, count);
    Require(placed == count, Format("the bag has room for {0} only", placed));
}

void StoreItem(Arguments& arguments) {
    const ItemPointer item = ReadItem(arguments);
    const int count = ReadCount(arguments);
    Require(Inventory().PutBagItemsIntoStorage(*item, count) == count, "the storage is full");
}

// The cast gives null for another kind of equipment, and then the slot keeps what it had. The
// result tells the caller whether to try the next slot.
template <class Piece> bool PutOnIfItFits(const ItemPointer& item, std::shared_ptr<Piece>& slot) {
    const auto piece = std::dynamic_pointer_cast<Piece>(item);
    if (piece) slot = piece;
    return piece != nullptr;
}

void Wear(Arguments& arguments) {
    const ItemPointer item = ReadItem(arguments);
    // The fold stops at the first slot whose type fits, in the order in which the slots are
    // passed, so the item lands in one slot at most. What was worn there is overwritten and
    // doesn't go back to the bag.
    const auto putOn = [&](auto&... slots) { return (PutOnIfItFits(item, slots) || ...); };
    BagData& bag = *TourSavedGame().CurrentBag();
    Require(putOn(bag.hat, bag.necklace, bag.ring, bag.clothes, bag.handGuard, bag.legGuard, bag.weapon, bag.shoes),
            "it is no equipment");
    News().EquipmentChanged.Raise(TourSavedGame().CurrentRoleIdx);
}

void AddBelongings(Tour& tour) {
    AddCurrency(tour, "coins", &GameProgressData::CoinNum);
    AddCurrency(tour, "diamonds", &GameProgressData::DiamondNum);
    AddCurrency(tour, "hatercoins", &GameProgressData::HaterCoinNum);
    tour.AddStep("item", GiveItem);
    tour.AddStep("stored", StoreItem);
    tour.AddStep("wear", Wear);
    tour.AddValue("item", [](Arguments& arguments) {
        const Inventory inventory(TourSavedGame());
        const int itemID = arguments.Int();
        // Adds up both bags because GiveItem picks one by the item's type, and a tour shouldn't
        // need to know which.
        return ToText(inventory.Bag().GetTotalNum(itemID) + inventory.StoryBag().GetTotalNum(itemID));
    });
    tour.AddValue("stored", [](Arguments& arguments) {
        return ToText(Inventory(TourSavedGame()).Storage().GetTotalNum(arguments.Int()));
    });
}

// Roles

/// Returns a copy of the current role's record, with the level, experience and HP that it has in play.
RoleData UpToDateRole() {
    // In play these three numbers are taken from the scene's playerInfo, not from the record. The
    // result is a copy, so reading a value leaves the record alone.
    RoleData role = TourRole();
    if (!IsInPlay()) return role;
    const PlayerInfo& player = BattleManager::Instance().playerInfo;
    role.curLevel = player.level;
    role.curExp = player.curExp;
    role.curHP = player.curHP;
    return role;
}

// Starts from the design values for the role's ID and level, then carries over what belongs to
// this one role. The extra HP is looked up by the current role's index, so the record passed in
// should be the current role's.
PlayerInfo StrengthOf(const RoleData& role) {
    std::optional<PlayerInfo> strength = GetPlayerInfo(role.ID, role.curLevel);
    Require(strength.has_value(), Format("there is no level {0}", role.curLevel));
    strength->deltaHP = Truncate(GetDeltaHP(TourSavedGame().CurrentRoleIdx));
    strength->curExp = role.curExp;
    strength->maxEnergyCnt = role.maxEnergyCnt;
    // Needs deltaHP, which is why that is set first.
    SetHP(*strength, float(role.curHP), float(strength->deltaHP));
    return *strength;
}

int MaxHP(const RoleData& role) {
    const PlayerInfo strength = StrengthOf(role);
    // The qualifier names the game's function for a PlayerInfo rather than this one, which takes a
    // role's record.
    return game::MaxHP(strength);
}

void ApplyToPlayer(const RoleData& role) {
    if (!IsInPlay()) return;
    // StrengthOf runs before the assignment, so a level that doesn't exist fails the step with the
    // player unchanged. The reference is to the stored playerInfo, and the panels are refreshed
    // only after it is replaced.
    const PlayerInfo& player = BattleManager::Instance().playerInfo = StrengthOf(role);
    UIManager& ui = UIManager::Inst();
    ui.expPanel->SetValue(player.curExp, player.exp);
    ui.playerBattleStatusPanel->UpdateHP();
    ui.playerBattleStatusPanel->UpdatePlayerInfo();
}

void AddRoleNumber(Tour& tour, const std::string& name, int RoleData::*number) {
    tour.AddStep(name, [number](Arguments& arguments) {
        // The numbers from play are written to the record first. Otherwise setting one of them
        // would throw the other two back to their recorded values when ApplyToPlayer rebuilds the
        // player from the record.
        RoleData& role = TourRole() = UpToDateRole();
        role.*number = arguments.Int();
        // A new level brings full HP, worked out with the level just set. A tour that wants a
        // certain HP must therefore set "level" before "hp".
        if (number == &RoleData::curLevel) role.curHP = MaxHP(role);
        ApplyToPlayer(role);
    });
    tour.AddValue(name, [number](Arguments&) { return ToText(UpToDateRole().*number); });
}

/// Returns the index of a profession, which gives both its design ID and its bit.
int ReadProfession(Arguments& arguments) {
    // The order is part of the meaning, since CreateRole computes with the index: DEFENDER has
    // index 2, which gives BALANCER_ID + 2 as the ID and 1 << 2 = 4 as the bit.
    const std::vector<std::string> names{"BALANCER", "ATTACKER", "DEFENDER", "INDIGNANT", "LUCKYDOG", "COLLECTOR"};
    const auto found = std::ranges::find(names, arguments.Word());
    Require(found != names.end(), "expected a profession, such as BALANCER");
    return int(found - names.begin());
}

// Reads the slot, the profession and the gender, in that order.
void CreateRole(Arguments& arguments) {
    GameProgressData& savedGame = TourSavedGame();
    const int slot = arguments.Int();
    Require(slot >= 0 && slot < MAX_ROLE, "there is no such slot");
    Require(!IsInPlay(), "roles can be added only to a prepared save");
    // The new role becomes the current one before the rest is filled in, because the HP at the end
    // is worked out for the current role's index.
    savedGame.CurrentRoleIdx = slot;
    // Each emplace starts from an empty record, so whatever the slot held before is replaced.
    savedGame.BagItems[slot].emplace();
    savedGame.TalentProgress[slot].emplace();

    RoleData& role = savedGame.Roles[slot].emplace();
    const int profession = ReadProfession(arguments);
    role.ID = int(AvatarProfessionID::BALANCER_ID) + profession;
    role.profession = AvatarProfession(1 << profession);
    role.gender = arguments.Enum<AvatarGender>();
    const bool isMale = role.gender == AvatarGender::MALE;
    role.avatarData.Skeleton.Path = Format("Rigs/Players/Skeletons/{0}/Yellow/skeleton", isMale ? "Male" : "Female");
    role.avatarData.Hairstyle.Path = Format("Rigs/Players/Hairstyles/{0}/", isMale ? "Crop" : "Bob");
    role.avatarData.Face.Path = Format("Rigs/Players/Faces/{0}/", isMale ? "Calm" : "Bright");
    role.maxEnergyCnt = TalentDataManager::Instance().GetValue(TalentType::TT_ENERGY, role.ID, 0);
    role.hunger = TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY, role.ID, 0);
    Inventory().AddNewbieSuit();
    // Comes last, as the maximum depends on the ID and the other values set above.
    role.curHP = MaxHP(role);
}

void Die(Arguments& arguments) {
    // Needs at least one slot and takes as many as are given: "die 0 2" ends the roles in slots 0
    // and 2.
    do {
        RoleData* role = TourSavedGame().FindRole(arguments.Int());
        Require(role, "there is no role in that slot");
        role->isAlive = false;
        role->curHP = 0;
    } while (!arguments.Empty());
}

void AddRoles(Tour& tour) {
    tour.AddStep("role", CreateRole);
    tour.AddStep("die", Die);
    AddRoleNumber(tour, "level", &RoleData::curLevel);
    AddRoleNumber(tour, "exp", &RoleData::curExp);
    AddRoleNumber(tour, "hp", &RoleData::curHP);
    tour.AddValue("maxhp", [](Arguments&) { return ToText(MaxHP(UpToDateRole())); });
}

// Flags, and any other field

void SetTutorial(Arguments& arguments) {
    std::map<TutorialFlag, bool>& flags = TourSavedGame().TutorialFlagData;
    // The word is only peeked at, because otherwise it must still be there to be read as a flag.
    if (arguments.Peek() == "all") {
        arguments.Word();
        // Goes through the enum's numbers with both ends included. Flags outside this range stay
        // as they are.
        for (int flag = int(TutorialFlag::TF_REFINE); flag <= int(TutorialFlag::TF_FIRST_LEVELUP); ++flag)
            flags[TutorialFlag(flag)] = true;
        return;
    }
    const auto flag = arguments.Enum<TutorialFlag>();
    // The state may be left out. Switching a flag off removes its entry instead of storing false.
    const std::string state = arguments.Empty() ? "on" : arguments.Word();
    Require(state == "on" || state == "off", "expected on or off");
    if (state == "on")
        flags[flag] = true;
    else
        flags.erase(flag);
}

Json& FieldAt(Json& tree, const std::string& path) {
    // The path is a JSON pointer without its leading slash: "Roles/0" becomes "/Roles/0". The
    // check has to come first, since indexing a tree that isn't const would add a missing member.
    const Json::json_pointer pointer("/" + path);
    Require(tree.contains(pointer), "the saved game has no " + path);
    return tree[pointer];
}

/// Reads back only the member that the path begins with, so that pointers into the others stay valid.
void SetField(Arguments& arguments) {
    const std::string path = arguments.Word();
    Json tree = Json::parse(ToJson(TourSavedGame()));
    // The rest of the line must be valid JSON, so text needs its quotes.
    FieldAt(tree, path) = Json::parse(arguments.Rest());
    // For the path "Roles/0/curHP" this is "Roles", and that whole member is read back.
    const std::string member = Split(path, '/').front();
    // Stays alive until the function returns, and so covers the FromJson call below.
    const StrictReading refusesUnknownMembers;
    FromJson(Json::object({{member, tree[member]}}).dump(), TourSavedGame());
}

std::string ReadField(Arguments& arguments) {
    Json tree = Json::parse(ToJson(TourSavedGame()));
    const Json& field = FieldAt(tree, arguments.Word());
    // Text comes back without quotes, unlike what SetField expects; anything else comes back as
    // JSON.
    return field.is_string() ? field.get<std::string>() : field.dump();
}

const TourSteps steps([](Tour& tour) {
    AddBelongings(tour);
    AddRoles(tour);
    tour.AddStep("tutorial", SetTutorial);
    tour.AddFlag("tutorial", [](Arguments& arguments) {
        return GameProgressData::TutorialFinished(arguments.Enum<TutorialFlag>());
    });
    tour.AddStep("set", SetField);
    tour.AddValue("saved", ReadField);
});

} // namespace
} // namespace game
