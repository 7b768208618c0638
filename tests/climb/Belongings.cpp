// What the climber does with its bag, its coins and its talent points. It only uses the bag's first page.

#include "game/core/screens/UIManager.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/items/Inventory.h"
#include "game/items/ItemActions.h"
#include "game/items/RoleStats.h"
#include "game/items/Upgrades.h"
#include "game/social/screens/UITalent2Panel.h"
#include "game/stores/screens/StoreWidgets.h"
#include "tests/climb/Behaviours.h"

namespace game::climb {
namespace {

using ItemTest = std::function<bool(const BagItemData&)>;

/// The hall refills hunger and the climber is quick, so it would never eat if it waited for an empty stomach.
constexpr int kPointsMissingToEat = 10;
// With this many free cells or fewer, ClearOutBag starts to throw things away.
constexpr int kFewCells = 3;
/// The slots in the order of the bag's equipment tab.
constexpr EnumType kSlots[] = {EnumType::Hat,     EnumType::Necklace, EnumType::Ring,  EnumType::HandGuard,
                               EnumType::Clothes, EnumType::LegGuard, EnumType::Shoes, EnumType::Weapon};
// The index of Weapon in kSlots, which has to change along with that list.
constexpr int kWeaponSlot = 7;

// The bag

std::vector<int> CellsWith(const ItemTest& isWanted) {
    std::vector<int> cells;
    int cell = 0;
    // Reads the saved game and not the screen, so the bag needn't be open.
    for (const ItemRow& row : SavedGame().CurrentBag()->tabs.front().grids) {
        for (const ItemPointer& item : row) {
            if (item && isWanted(*item)) cells.push_back(cell);
            // Empty cells count too, because the number is a position: in rows of five, the second
            // cell of the second row is 6.
            ++cell;
        }
    }
    return cells;
}

// Serves the equipment tab as well, where the cell number is an index into kSlots.
bool TapCell(Climber& climber, int cell) {
    return climber.Tap(Format("Panel_Bag/BagCell(Clone){0}", cell));
}

bool OpenBag(Climber& climber) {
    const Object* button = climber.Shown("Panel_Keys/ButtonRightTab");
    return button && climber.Choose(button);
}

/// Returns false if there is no such item, or no bag yet.
bool UseFromBag(Climber& climber, const ItemTest& isWanted) {
    const std::vector<int> cells = CellsWith(isWanted);
    if (cells.empty() || !OpenBag(climber)) return false;
    // The result is true even if a tap fails, since opening the bag was already a piece of work.
    // Callers that must know whether the item took effect compare the game's state before and
    // after.
    if (TapCell(climber, cells.front())) climber.Choose("Panel_RightTab/ButtonUse");
    return true;
}

bool IsFood(const BagItemData& item) {
    return item.enumType == EnumType::Food;
}

bool IsHungry() {
    // With a talent value of 100, the climber is hungry from 90 downwards.
    return Role().hunger <= TalentDataManager::Instance().GetValue(TalentType::TT_HUNGRY) - kPointsMissingToEat;
}

bool IsReturnCard(const BagItemData& item) {
    return item.ID == EnumID::Card_ReturnCard_ID;
}

// Equipment

const EquipmentData* AsEquipment(const BagItemData& item) {
    return dynamic_cast<const EquipmentData*>(&item);
}

/// Returns the battle power that a piece adds. Null adds none.
int PowerOf(const EquipmentData* piece) {
    if (!piece) return 0;
    // Measures the piece on its own, as the difference between wearing only this and wearing
    // nothing: 120 against 100 gives 20. What else is worn has no influence.
    const WornItems alone{std::make_shared<EquipmentData>(*piece)};
    return BattlePower(Strength(), GetEquipAttributes(alone)) -
           BattlePower(Strength(), GetEquipAttributes(WornItems()));
}

/// Returns the power of the best piece for that slot that would survive a return to the hall.
int LastingPower(EnumType slot) {
    int best = 0;
    const auto consider = [&](const BagItemData& item) {
        const EquipmentData* piece = AsEquipment(item);
        // Pieces that aren't purified count for nothing here, so the result is 0 if no purified
        // one is worn or carried.
        if (piece && piece->enumType == slot && piece->Purified) best = std::max(best, PowerOf(piece));
    };
    if (const auto worn = WornItem(slot)) consider(*worn);
    Inventory().Bag().ForEachItem(consider);
    return best;
}

int LastingGain(const EquipmentData* piece) {
    // An unpurified piece of 30 gains 10 over a lasting one of 20. A purified piece that is worn
    // or carried is part of the comparison itself, so it never gets above 0.
    return piece ? PowerOf(piece) - LastingPower(piece->enumType) : 0;
}

bool IsBetterThanWorn(const BagItemData& item) {
    // Only a strictly greater power counts, so two equal pieces aren't swapped back and forth. An
    // empty slot has power 0.
    return AsEquipment(item) && PowerOf(AsEquipment(item)) > PowerOf(WornItem(item.enumType).get());
}

/// Equipment is kept only while it is the best that lasts, for the time after the next return.
bool IsJunk(const BagItemData& item) {
    if (const EquipmentData* piece = AsEquipment(item)) {
        const auto worn = WornItem(item.enumType);
        // A spare stays only if it is purified, no lasting piece beats it and the worn one isn't
        // purified. Once a purified piece is worn, any spare for that slot may go, even a stronger
        // one.
        return !piece->Purified || LastingGain(piece) < 0 || (worn && worn->Purified);
    }
    return !IsFood(item) && !IsReturnCard(item) && HealingOf(item) == 0 && item.enumType != EnumType::Material;
}

int SlotToPurify() {
    const auto gain = [](EnumType slot) { return LastingGain(WornItem(slot).get()); };
    // Gives an index into kSlots, and the first one if several gain the same. It gives one even
    // when nothing would gain, so the caller has to look at the gain itself.
    return int(std::ranges::max_element(kSlots, {}, gain) - kSlots);
}

bool UpgradeWorn(Climber& climber, int slot) {
    // Each tap needs the screen that the one before it leaves, so the chain stops at the first
    // that fails.
    return climber.Choose("Panel_Bag/ButtonTabEquipment") && TapCell(climber, slot) &&
           climber.Choose("Panel_RightTab/ButtonPutIn") && climber.Choose("Panel_RightTab/ButtonUse");
}

// Shopping

/// Buys one of the tab's offers for coins: the one that is worth most, if any is worth something and leaves `reserve`.
bool BuyBest(Climber& climber, const std::string& tab, int reserve,
             const std::function<int(const BagItemData&)>& worth) {
    const std::string store = "Panel_MedicineAndEquipmentStore";
    if (!climber.Tap(store + "/" + tab)) return false;
    const UIStoreGrid* best = nullptr;
    for (const UIStoreGrid* card : climber.Shown(store)->GetAllBelow<UIStoreGrid>()) {
        const StoreItemData& offer = card->Offer();
        // An offer at 80 with a reserve of 30 takes at least 110 coins.
        const bool canBuy = offer.Data && offer.Currency == CurrencyType::CT_COIN &&
                            offer.Price + reserve <= SavedGame().CoinNum &&
                            BuyableCount(offer, 1, CarryRule::Plain) == 1;
        // The comparison starts at 0, so an offer worth nothing is never taken, and of equal
        // offers the first one wins.
        if (canBuy && worth(*offer.Data) > (best ? worth(*best->Offer().Data) : 0)) best = card;
    }
    if (!best) return false;
    if (!climber.CanTap(*best->Owner())) climber.Drag(MiddleOf(*climber.Shown(store + "/Offer")), {400, 719});
    climber.Note(Format("buy {0} for {1}", best->Offer().Data->ID, best->Offer().Price));
    const int coins = SavedGame().CoinNum;
    const bool tappedAll = climber.Tap(best->Owner()) && climber.Tap(store + "/Counter/ButtonPlus") &&
                           climber.Choose(store + "/Counter/ButtonBuy") && climber.Choose("Panel_DialogOK/ButtonOK");
    // The deed counts by the coins that are gone, not by the taps.
    if (SavedGame().CoinNum < coins) climber.record.Add(Deed::Buy);
    // A failed tap gives false, which also ends the loops in Shop.
    return tappedAll;
}

int CarriedHealing() {
    int sum = 0;
    // Counts whole stacks: two cures of 50 and one of 30 make 130.
    Inventory().Bag().ForEachItem([&](const BagItemData& item) { sum += HealingOf(item) * item.num; });
    return sum;
}

/// The coins that are kept for the next visit's return card and medicine.
int Reserve() {
    constexpr int kCoinsPerLevel = 15;
    // At level 10 this keeps 150 coins.
    return kCoinsPerLevel * Strength().level;
}

// Talents

bool IsOnMainLine(const TalentNode& node) {
    return node.Type == TalentType::TT_ENERGY || node.Type == TalentType::TT_LEVEL_LIMIT;
}

/// Energy and the level gates come first, and points are saved when the energy lags behind the level. Otherwise any
/// icon of the open tree will do.
Talent2Icon* ChooseTalent(Climber& climber, const Object& window) {
    const RoleTalents talents = *RoleTalents::OfCurrentRole();
    // The division drops the remainder: at level 20 the energy lags if it is below 4 + 2 = 6.
    const bool lacksEnergy = Role().maxEnergyCnt < 4 + Strength().level / 7;
    std::vector<Talent2Icon*> others;
    for (Talent2Icon* icon : window.GetBelow<Talent2IconArea>()->Icons()) {
        const TalentNode& node = icon->Node();
        const auto isFull = [&](const TalentNode* other) { return talents.IsFull(*other); };
        // A node without prerequisites is open from the start.
        const bool isOpen = std::ranges::all_of(node.Prerequisites, isFull) && !isFull(&node);
        if (talents.CanAwaken(node) && IsOnMainLine(node)) return icon;
        // An energy node that could be awakened has been returned just above, so this one is open
        // but can't be had yet. Returning null keeps the points for it, even if other icons were
        // affordable.
        if (isOpen && node.Type == TalentType::TT_ENERGY && lacksEnergy) return nullptr;
        if (talents.CanAwaken(node)) others.push_back(icon);
    }
    return others.empty() ? nullptr : others[climber.Below(int(others.size()))];
}

bool AwakenOne(Climber& climber) {
    const Object* window = climber.Shown("Panel_Talent2");
    const Talent2Icon* icon = window ? ChooseTalent(climber, *window) : nullptr;
    if (!icon) return false;
    const glm::vec2 middle = MiddleOf(*climber.Shown("Panel_Talent2/Trees"));
    // Drags by the distance between icon and middle. With the middle at 400 and the icon at 700,
    // the drag ends at 100, which moves the tree 300 back and the icon to the middle.
    if (!climber.CanTap(*icon->Owner())) climber.Drag(middle, middle + middle - MiddleOf(*icon->Owner()));
    return climber.Tap(icon->Owner()) && climber.Choose("Panel_Talent2/ButtonAwake");
}

} // namespace

int HealingOf(const BagItemData& item) {
    const BuffInfo* buff = FindBuff(item);
    if (!buff || buff->Name != BuffInfoName::HPIncrease) return 0;
    // A percentage buff holds a fraction: 0.2 of 500 full HP is 100. Parts of a point are dropped.
    return int(buff->Percentage ? buff->Delta * float(FullHP()) : buff->Delta);
}

bool HasReturnCard() {
    return !CellsWith(IsReturnCard).empty();
}

void UseReturnCard(Climber& climber) {
    climber.Note("return to the hall");
    // The second panel is dealt with only if a card was found and the bag opened.
    if (UseFromBag(climber, IsReturnCard)) climber.Choose("Panel_Back/ButtonBack");
}

bool Eat(Climber& climber) {
    const int before = Role().hunger;
    if (!IsHungry() || !UseFromBag(climber, IsFood)) return false;
    // Trying to eat is enough to return true, but the deed needs hunger to have risen.
    if (Role().hunger > before) climber.record.Add(Deed::Eat);
    return true;
}

/// Drinks at half of the full HP. Mushrooms only work in a fight.
bool Heal(Climber& climber) {
    const auto isMedicine = [](const BagItemData& item) { return item.enumType == EnumType::Medicine; };
    // UseFromBag comes last because it acts on the game; the conditions before it only look.
    return Strength().curHP < FullHP() / 2 && !Dozes(climber) && UseFromBag(climber, isMedicine);
}

bool WearWhatIsBetter(Climber& climber) {
    if (Role().curFloor < 0 || !UseFromBag(climber, IsBetterThanWorn)) return false;
    // Wearing counts as done once the bag holds nothing better, which a failed tap wouldn't
    // achieve.
    if (CellsWith(IsBetterThanWorn).empty()) climber.record.Add(Deed::Wear);
    return true;
}

bool ClearOutBag(Climber& climber) {
    if (Inventory().Bag().EmptyCells() > kFewCells) return false;
    const std::vector<int> junk = CellsWith(IsJunk);
    // Without junk it returns false even if the bag is full, so that behaviours of lower priority
    // get their turn.
    if (junk.empty() || !OpenBag(climber)) return false;
    if (!climber.Tap("Panel_Bag/ButtonDelete")) return true;
    for (int cell : junk) TapCell(climber, cell);
    climber.Tap("Panel_Bag/ButtonDelete");
    return true;
}

bool SpendTalents(Climber& climber) {
    // Remembers the points that couldn't be spent. While the number stays the same, the window
    // isn't opened again; otherwise this behaviour would hold up those below it forever.
    static int pointsLeftOver = 0;
    const int points = RoleTalents::OfCurrentRole()->Points();
    const Object* button = climber.Shown("Panel_Keys/ButtonTalent");
    if (points == pointsLeftOver || !button || !climber.Choose(button)) return false;
    // One point in a while goes to exploring and to items, but never those that are saved for energy.
    if (const Object* window = climber.Shown("Panel_Talent2"); window && ChooseTalent(climber, *window)) {
        const char* tabs[] = {"BattleTalentTog", "ExploreTalentTog", "PropTalentTog"};
        climber.Choose(std::string("Panel_Talent2/") + tabs[climber.Below(3)]);
        AwakenOne(climber);
        // The loop that follows spends the remaining points, so it needs the battle tab back.
        climber.Choose("Panel_Talent2/BattleTalentTog");
    }
    while (AwakenOne(climber)) continue;
    pointsLeftOver = RoleTalents::OfCurrentRole()->Points();
    if (pointsLeftOver < points) climber.record.Add(Deed::SpendTalent);
    return true;
}

bool WearsUnpurified() {
    // A positive gain can only come from a worn piece that isn't purified and beats everything
    // that lasts.
    return LastingGain(WornItem(kSlots[SlotToPurify()]).get()) > 0;
}

void Purify(Climber& climber) {
    // Chosen once and kept, because purifying changes the gains and a second call could name
    // another slot. The slot must not be empty, as its piece is looked at below.
    const int slot = SlotToPurify();
    UpgradeWorn(climber, slot);
    if (WornItem(kSlots[slot])->Purified) climber.record.Add(Deed::Purify);
}

bool CanStrengthenWeapon() {
    const EquipmentData& weapon = *SavedGame().CurrentBag()->weapon;
    const auto cost = GetStrengthenCost(weapon);
    const ItemPlace bag = Inventory().Bag();
    constexpr int kWhetstone = 67000, kGradeStone = 67001;
    // The reserve stays untouched: a cost of 200 with a reserve of 150 needs 350 coins. The check
    // of cost has to come before its fields are read.
    return weapon.Purified && cost && !IsFullyStrengthened(weapon) && cost->coins + Reserve() <= SavedGame().CoinNum &&
           cost->strengthenMaterial <= bag.GetTotalNum(kWhetstone) &&
           cost->qualityMaterial <= bag.GetTotalNum(kGradeStone);
}

void Strengthen(Climber& climber) {
    if (climber.Choose("Panel_DialogStrengthenRefine/ButtonStrengthen")) UpgradeWorn(climber, kWeaponSlot);
}

void Shop(Climber& climber, bool forEquipment) {
    // The card comes first and may use up all coins, since the reserve is kept for it.
    // IsReturnCard serves as the worth, 1 or 0.
    if (!HasReturnCard()) BuyBest(climber, "MedicineTog", 0, IsReturnCard);
    if (forEquipment) {
        // Compares with the best piece that lasts, not with the worn one, so an offer that only
        // beats unpurified equipment by less than that isn't judged by it.
        const auto gain = [](const BagItemData& item) { return LastingGain(AsEquipment(item)); };
        while (BuyBest(climber, "EquipmentTog", Reserve(), gain)) continue;
        return;
    }
    // A cure above two thirds of the full HP is worth nothing here: with 300, one of 200 counts
    // and one of 201 doesn't. Buying goes on until HP and carried cures reach one and a half times
    // the full HP, here 450.
    const auto cure = [](const BagItemData& item) { return HealingOf(item) <= FullHP() * 2 / 3 ? HealingOf(item) : 0; };
    while (CarriedHealing() + Strength().curHP < FullHP() * 3 / 2 && BuyBest(climber, "MedicineTog", 0, cure)) continue;
    if (IsHungry() && CellsWith(IsFood).empty()) BuyBest(climber, "OtherTog", 0, IsFood);
}

} // namespace game::climb
