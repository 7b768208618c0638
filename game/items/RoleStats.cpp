/*
 * Builds a role's stats from two sources: the table rows of its profession and level, and the sums
 * over its worn equipment. The sums start with a zero for each attribute, then take in the pieces
 * and last the suit bonuses. The HP functions combine both sources into a maximum and keep the
 * current HP within it. The functions for new and revived roles fill in saved values from the
 * talents.
 */
#include "game/items/RoleStats.h"

#include "engine/base/Text.h"
#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/items/Inventory.h"
#include "game/items/Talents.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Utils.h"

#include <algorithm>

namespace game {
namespace {

// Each profession has a level table of its own. Returns null for an unknown profession, so callers
// must check.
const PlayerLevel* FindLevel(int professionID, int level) {
    switch (AvatarProfessionID(professionID)) {
    case AvatarProfessionID::BALANCER_ID:
        return Player_Player20000::GetData(level);
    case AvatarProfessionID::ATTACKER_ID:
        return Player_Player20001::GetData(level);
    case AvatarProfessionID::DEFENDER_ID:
        return Player_Player20002::GetData(level);
    case AvatarProfessionID::INDIGNANT_ID:
        return Player_Player20003::GetData(level);
    case AvatarProfessionID::LUCKYDOG_ID:
        return Player_Player20004::GetData(level);
    case AvatarProfessionID::COLLECTOR_ID:
        return Player_Player20005::GetData(level);
    }
    return nullptr;
}

// Gives every attribute an entry. The functions below read sums with `at`, which throws on a
// missing key, and Add takes a missing key for an unknown attribute. The loop needs the
// attributes' numbers to be consecutive.
EquipmentTotal NoAttributes() {
    EquipmentTotal total;
    for (int number = int(EquipAttribute::Attack); number <= int(EquipAttribute::AntiGrudge); ++number)
        total[EquipAttribute(number)] = 0;
    return total;
}

/// Adds a value to its attribute's sum. Unknown attributes are ignored.
void Add(EquipmentTotal& total, const EquipAttributeValuePair& pair) {
    const auto sum = total.find(pair.Attribute);
    if (sum != total.end()) sum->second += float(pair.Value);
}

using PiecesOfSuit = std::map<const Equipment_Suit*, int>;

/// Adds the attributes of a worn item to the total, and counts the item for its suit.
void CalculateAttar(const EquipmentData& item, EquipmentTotal& total, PiecesOfSuit& piecesOfSuit) {
    for (const EquipAttributeValuePair& pair : item.EquipAttribB) Add(total, pair);
    for (const EquipAttributeValuePair& pair : item.EquipAttribA) Add(total, pair);
    // A suit ID of 0 means that the piece belongs to no suit. Pieces are counted by the address of
    // the suit's row, so those of one suit must get the same row.
    const Equipment_Suit* suit = item.SuitID == 0 ? nullptr : Equipment_Suit::GetData(item.SuitID);
    if (suit) ++piecesOfSuit[suit];
}

/// Adds every bonus for which enough pieces of its suit are worn.
void CalculateSuitAttar(EquipmentTotal& total, const PiecesOfSuit& piecesOfSuit) {
    // Bonuses add up: five worn pieces earn those for two, three and five, but not the one for
    // seven.
    for (const auto& [suit, pieces] : piecesOfSuit)
        for (const SuitBonus& step : SuitBonuses(*suit))
            if (pieces >= step.pieces) Add(total, step.bonus);
}

} // namespace

std::optional<PlayerInfo> GetPlayerInfo(int professionID, int level) {
    const Player_Player* profession = Player_Player::GetData(professionID);
    const PlayerLevel* row = FindLevel(professionID, level);
    if (!profession || !row) return std::nullopt;

    PlayerInfo info;
    info.ID = professionID;
    info.showName = profession->Name;
    info.playerType = GlobalEnums::PlayerType(profession->SubType);
    info.level = level;
    info.exp = row->Exp;
    info.speed = row->Speed;
    info.HP = int(row->HP);
    info.attack = row->Attack;
    info.armor = row->Armor;
    info.critical = row->Critical;
    info.antiCritical = row->AntiCritical;
    info.criticalTime = row->CriticalTime;
    info.armorPenetration = row->ArmorPenetration;
    info.battleSpeed = profession->BattleSpeed;
    return info;
}

std::array<SuitBonus, 4> SuitBonuses(const Equipment_Suit& suit) {
    // Reads "attribute:value", both whole numbers: "3:50" adds 50 to attribute 3. Any other form
    // yields a default pair.
    const auto bonus = [](std::string_view text) {
        const auto parts = Split(text, ':');
        const auto attribute = parts.size() == 2 ? ParseNumber<int>(parts[0]) : std::nullopt;
        const auto value = parts.size() == 2 ? ParseNumber<int>(parts[1]) : std::nullopt;
        if (!attribute || !value) return EquipAttributeValuePair{};
        return EquipAttributeValuePair{EquipAttribute(*attribute), *value};
    };
    return {
        {{2, bonus(suit.SuitAdd2)}, {3, bonus(suit.SuitAdd3)}, {5, bonus(suit.SuitAdd5)}, {7, bonus(suit.SuitAdd7)}}};
}

EquipmentTotal GetEquipAttributes(const WornItems& worn) {
    EquipmentTotal total = NoAttributes();
    PiecesOfSuit piecesOfSuit;
    for (const std::shared_ptr<EquipmentData>& item : worn)
        if (item) CalculateAttar(*item, total, piecesOfSuit);
    // Has to wait until all pieces are counted, since the thresholds apply to the full number.
    CalculateSuitAttar(total, piecesOfSuit);
    return total;
}

EquipmentTotal GetEquipAttributes(int roleIdx) {
    GameProgressData* savedGame = GameProgressData::Instance();
    // A bag is looked up only for an existing role; otherwise the sums stay zero.
    const bool roleExists = savedGame && savedGame->FindRole(roleIdx);
    const BagData* bag = roleExists ? savedGame->FindBag(roleIdx) : nullptr;
    return bag ? GetEquipAttributes(WornBy(*bag)) : NoAttributes();
}

float GetDeltaHP(int roleIdx) {
    return GetEquipAttributes(roleIdx).at(EquipAttribute::HP);
}

int BattlePower(const PlayerInfo& base, const EquipmentTotal& total) {
    using enum EquipAttribute;
    // Weighs the role's own stat together with what the equipment adds: attack 100 with 20 from
    // equipment counts 120 * 0.65 = 78.
    const auto weighed = [&](float number, EquipAttribute attribute, double weight) {
        return double(number + total.at(attribute)) * weight;
    };
    const double power = weighed(base.attack, Attack, 0.65) + weighed(base.armor, Armor, 0.5) +
                         weighed(float(base.HP), HP, 0.07) + weighed(base.critical, Critical, 0.3) +
                         weighed(base.antiCritical, AntiCritical, 0.2) + weighed(base.criticalTime, CriticalTime, 0.2) +
                         weighed(base.armorPenetration, ArmorPenetration, 0.2);
    // The fraction is cut only here, so the fractions of the single terms still add up.
    return Truncate(power);
}

int MaxHP(const PlayerInfo& player) {
    return AddSaturated(player.HP, player.deltaHP);
}

void ApplyEquipment(PlayerInfo& player, const EquipmentTotal& total) {
    // Must come before the next line, because MaxHP reads the new bonus.
    player.deltaHP = Truncate(total.at(EquipAttribute::HP));
    // With 100 HP of its own and a bonus that falls from 60 to 20, a role at 150 drops to 120. The
    // inner maximum keeps the upper bound from falling below the lower one, which std::clamp
    // doesn't allow.
    player.curHP = std::clamp(player.curHP, 0, std::max(0, MaxHP(player)));
}

// The maximum comes from the bonus passed in, with its fraction, and not from the player's stored
// deltaHP.
void SetHP(PlayerInfo& player, float hp, float equipmentHP) {
    const float maximum = std::max(0.0f, float(player.HP) + equipmentHP);
    player.curHP = Truncate(std::clamp(hp, 0.0f, maximum));
}

// A remainder below 1 is cut to 0 and so counts as death: 10 HP less 9.4 leaves 0.6, which becomes
// 0.
bool HurtPlayer(PlayerInfo& player, float value, float equipmentHP) {
    SetHP(player, float(player.curHP) - value, equipmentHP);
    return player.curHP == 0;
}

void TakeTalentDefaults(RoleData& role) {
    // Only the marker for an unset value is replaced, so a value that was set earlier stays, even
    // a 0.
    const auto take = [](int& value, TalentType talent) {
        if (value == RoleData::kNoTalentValue)
            value = TalentDataManager::Instance().GetValue(talent, int(AvatarProfessionID::BALANCER_ID), 0);
    };
    take(role.maxEnergyCnt, TalentType::TT_ENERGY);
    take(role.hunger, TalentType::TT_HUNGRY);
}

bool Revive(int roleIdx) {
    GameProgressData* savedGame = GameProgressData::Instance();
    RoleData* role = savedGame ? savedGame->FindRole(roleIdx) : nullptr;
    // A living role is left untouched, so a second call changes nothing and returns false.
    if (!role || role->isAlive) return false;
    role->isAlive = true;
    role->curFloor = 0;
    role->curScene = Scene_Main;
    role->hunger = TalentDataManager::Instance().GetValue(roleIdx, TalentType::TT_HUNGRY);
    // The role returns with full HP, that of its level plus its equipment. If its profession or
    // level has no row, the HP stays as it was.
    if (const auto info = GetPlayerInfo(role->ID, role->curLevel))
        role->curHP = Truncate(GetDeltaHP(roleIdx) + float(info->HP));
    role->mapIdx = 0;
    Inventory(*savedGame).DeleteUnpurifiedItems(roleIdx);
    return true;
}

} // namespace game
