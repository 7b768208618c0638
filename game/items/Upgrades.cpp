/*
 * Strengthens, refines and purifies equipment that the caller passes by reference. The first two
 * find their cost in a table row keyed by quality and level, check the bag, take the payment and
 * only then give a result. Strengthening changes the item itself when the roll succeeds. Refining
 * is split in two: RollRefine() pays and returns new attributes, and ApplyRefine() writes them to
 * the item if they are wanted.
 */
#include "game/items/Upgrades.h"

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/items/Inventory.h"
#include "game/items/ItemActions.h"
#include "game/items/ItemFactory.h"
#include "game/items/Prices.h"

#include <algorithm>
#include <limits>

namespace game {
namespace {

constexpr int kStrengthenMaterial = EnumID::Material_StrengthenMaterial_ID;
constexpr int kQualityMaterial = EnumID::Material_QualityStrengthenMaterial_ID;
constexpr int kRefineMaterial = EnumID::Material_RefineMaterial_ID;

/// Returns the key of the item's rows in the strengthen and refine tables, or -1 if its quality or level is out of
/// range.
int StepOf(const EquipmentData& item) {
    if (item.Q < Quality::Q_WHITE || item.Q > Quality::Q_ORANGE) return -1;
    if (item.ImprovedLevel < 0 || item.ImprovedLevel > kMaxImprovedLevel) return -1;
    // The four levels of a quality take consecutive keys: quality 2 at +3 gives 2 * 4 + 3 = 11,
    // and quality 3 at +0 follows with 12.
    return int(item.Q) * (kMaxImprovedLevel + 1) + item.ImprovedLevel;
}

/// Sums the counts for one material in a text like "67000:5|67001:1".
int CountOf(int materialID, std::string_view costs) {
    int count = 0;
    for (const std::string& entry : Split(costs, '|')) {
        const auto parts = Split(entry, ':');
        // Entries that are not a pair are skipped, and a material listed twice is added up. In the
        // example above, 67000 gives 5 and an unlisted ID gives 0.
        if (parts.size() == 2 && ParseNumber<int>(parts[0]) == materialID)
            count += ParseNumber<int>(parts[1]).value_or(0);
    }
    return count;
}

// Checks all the materials before it takes anything. The coins come last among the conditions
// because DecreaseCost() both tests and pays; the materials are only taken once it has succeeded,
// so a false result never costs any.
bool Pay(const StrengthenCost& cost, const BagItemData* medium) {
    Inventory inventory;
    const ItemPlace bag = inventory.Bag();
    const int material = IsStrengthenMaterialFree() ? 0 : cost.strengthenMaterial;
    if (bag.GetTotalNum(kStrengthenMaterial) < material) return false;
    if (bag.GetTotalNum(kQualityMaterial) < cost.qualityMaterial) return false;
    if (medium && !bag.FindFirstItemByID(medium->ID)) return false;
    if (!DecreaseCost({CurrencyType::CT_COIN, cost.coins})) return false;
    inventory.DecreaseItemsByID(kStrengthenMaterial, material);
    inventory.DecreaseItemsByID(kQualityMaterial, cost.qualityMaterial);
    if (medium) inventory.DecreaseItemsByID(medium->ID, 1);
    return true;
}

// Each success raises the basic attributes, whether the level or the quality goes up. Quality 2 at
// +2 becomes +3, and from +3 it becomes quality 3 at +0. The caller must rule out a fully
// strengthened item, which has no next quality.
void StrengthenSucceeded(EquipmentData& item) {
    for (EquipAttributeValuePair& attribute : item.EquipAttribB) attribute.Value += StrengthenGrowth(attribute);
    if (item.ImprovedLevel < kMaxImprovedLevel) {
        ++item.ImprovedLevel;
        return;
    }
    item.ImprovedLevel = 0;
    item.Q = Quality(int(item.Q) + 1);
}

/// Blue keeps its first wash attribute, purple two, orange three.
std::size_t KeptAttributes(const EquipmentData& item) {
    // The lower bound is applied before the cast, because -1 for a white item would turn into a
    // huge unsigned number. The upper bound covers items that have fewer attributes than their
    // quality would keep.
    return std::min(std::size_t(std::max(0, int(item.Q) - 1)), item.EquipAttribA.size());
}

} // namespace

// Strengthening

std::optional<StrengthenCost> GetStrengthenCost(const EquipmentData& item) {
    const Equipment_Strengthen* row = Equipment_Strengthen::GetData(StepOf(item));
    if (!row) return std::nullopt;
    return StrengthenCost{row->CoinCost, CountOf(kStrengthenMaterial, row->MaterialCost),
                          CountOf(kQualityMaterial, row->MaterialCost), row->Probability};
}

bool IsFullyStrengthened(const EquipmentData& item) {
    return item.Q >= Quality::Q_ORANGE && item.ImprovedLevel >= kMaxImprovedLevel;
}

bool IsMedium(const BagItemData& item) {
    using enum GlobalEnums::MaterialType;
    // The subtype is only meaningful as a MaterialType if the item is a material, so the type is
    // tested along with it.
    const auto material = GlobalEnums::MaterialType(item.enumSubType);
    return item.enumType == EnumType::Material &&
           (material == SpecificStrengthenMaterial1 || material == SpecificStrengthenMaterial2);
}

int StrengthenChance(const EquipmentData& item, const BagItemData* medium) {
    const Medicine_Medicine* mediumRow = medium ? Medicine_Medicine::GetData(medium->ID) : nullptr;
    const int bonus = mediumRow ? int(mediumRow->Effect) : 0;
    // A row with 70 percent and a medium with an effect of 20 give 90; 90 and 20 are cut to 100.
    return std::min(GetStrengthenCost(item).value_or(StrengthenCost()).probability + bonus, 100);
}

int StrengthenGrowth(const EquipAttributeValuePair& attribute) {
    if (attribute.Attribute == EquipAttribute::BattleSpeed) return 0;
    // Growth is a fifth of the present value, rounded down but at least 1: 12 grows by 2, and 3
    // grows by 1. As the value rises with each success, later steps add more.
    const int growth = std::max(1, int(float(attribute.Value) * 0.2f));
    // Limits the growth to what still fits into an int, so the addition in StrengthenSucceeded()
    // can't overflow.
    return std::min(growth, std::numeric_limits<int>::max() - std::max(0, attribute.Value));
}

bool IsStrengthenMaterialFree() {
    return !GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_INTENSIFYEQUPMENT);
}

StrengthenResult Strengthen(EquipmentData& item, const BagItemData* medium) {
    // Tested before the payment, so an item at the top costs nothing.
    if (IsFullyStrengthened(item)) return StrengthenResult::AtTop;
    const int chance = StrengthenChance(item, medium);
    if (!Pay(GetStrengthenCost(item).value_or(StrengthenCost()), medium)) return StrengthenResult::CannotPay;
    // A chance of 100 wins without a roll. With a chance of 30, a draw of 0.25 succeeds and one of
    // 0.4 fails.
    const bool succeeded = chance >= 100 || Random::Float() * 100.0f <= float(chance);
    if (succeeded) StrengthenSucceeded(item);
    // Counts attempts that were paid for, including failed ones.
    GameProgressData::Instance()->AddAchievemntCount(AchievementFlag::AF_STRENGTHEN_TIME);
    return succeeded ? StrengthenResult::Succeeded : StrengthenResult::Failed;
}

// Refining

std::optional<int> GetRefineCost(const EquipmentData& item) {
    const Equipment_Refine* row = Equipment_Refine::GetData(StepOf(item));
    return row ? std::optional(row->MaterialCost) : std::nullopt;
}

std::optional<Attributes> RollRefine(const EquipmentData& item) {
    Inventory inventory;
    const std::optional<int> cost = GetRefineCost(item);
    if (!cost || inventory.Bag().GetTotalNum(kRefineMaterial) < *cost) return std::nullopt;

    // The roll is made on a scratch item with the same ID, so the real one stays unchanged. It
    // gets the real quality before InitAttributesA() rolls its attributes.
    EquipmentData scratch;
    scratch.ID = item.ID;
    InitData(scratch);
    scratch.Q = item.Q;
    InitAttributesA(scratch);

    // A kept attribute takes the place of the new one at its position.
    Attributes rolled = std::move(scratch.EquipAttribA);
    const std::size_t kept = KeptAttributes(item);
    // The new roll may be shorter than the kept part, and the copy below needs room for all of it.
    // For a purple item with old attributes x, y, z and a roll of a, b, c, the result is x, y, c.
    rolled.resize(std::max(rolled.size(), kept));
    std::copy_n(item.EquipAttribA.begin(), kept, rolled.begin());

    // The material is spent here, whether or not the roll is applied later.
    inventory.DecreaseItemsByID(kRefineMaterial, *cost);
    GameProgressData::Instance()->AddAchievemntCount(AchievementFlag::AF_REFINE_TIME);
    return rolled;
}

void ApplyRefine(EquipmentData& item, const Attributes& rolled) {
    // Replaces the whole list. The kept attributes survive because RollRefine() has already put
    // them into the roll.
    item.EquipAttribA = rolled;
}

// Purifying

void Purify(EquipmentData& item) {
    item.Purified = true;
}

void PreparePurifyTutorial() {
    if (const auto weapon = WornItem(EnumType::Weapon)) weapon->Purified = false;
}

} // namespace game
