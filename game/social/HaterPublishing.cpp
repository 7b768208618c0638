/*
 * Freezes the current role into a snapshot, sends it to the server, and charges the player once
 * the server has accepted it. PublishHater leads: Snapshot gathers the role, equipment, talents,
 * fighting behaviour and carried coins, Send chooses the request by whether there is a fee, and
 * only then do the balances fall and the role die. All of it reads the one saved game, which must
 * have a current role and bag.
 */
#include "game/social/HaterPublishing.h"

#include "game/designdata/rows/ItemRows.h"
#include "game/designdata/rows/PlayerRows.h"
#include "game/items/Prices.h"
#include "game/items/Talents.h"
#include "game/net/HaterMessages.h"
#include "game/net/ServerReply.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

namespace game {
namespace {

GameProgressData& SavedGame() {
    return *GameProgressData::Instance();
}

// Runs before the bounty is paid, so it subtracts the fee itself. With 57 coins and no fee the
// hater carries 11, the fraction of 11.4 being dropped. With 30 coins and a fee of 50 nothing is
// left in the purse, so it carries 0.
int CoinsToCarry(const HaterPublication& publication) {
    const int charged = publication.isFake ? 0 : publication.fee.value_or(0);
    const int left = SavedGame().CoinNum > charged ? SavedGame().CoinNum - charged : 0;
    return int(float(left) * 0.2f);
}

// Copies the values as they stand now, so talents gained later don't change a hater that is
// already published.
void TakeTalents(HaterRoleData& fallen) {
    using enum TalentType;
    const auto value = [](TalentType talent) { return TalentDataManager::Instance().GetValue(talent); };
    fallen.gloveHurt = value(TT_GLOVE_HURT);
    fallen.daggerHurt = value(TT_DAGGER_HURT);
    fallen.katanaHurt = value(TT_KATANA_HURT);
    fallen.fireSkillHurt = value(TT_FIRE_SKILL_HURT);
    fallen.windSkillHurt = value(TT_WIND_SKILL_HURT);
    fallen.iceSkillHurt = value(TT_ICE_SKILL_HURT);
    fallen.electricSkillHurt = value(TT_ELECTRIC_SKILL_HURT);
    fallen.fireBuffP = value(TT_FIRE_BUFF_P);
    fallen.windBuffP = value(TT_WIND_BUFF_P);
    fallen.iceBuffP = value(TT_ICE_BUFF_P);
    fallen.electricBuffP = value(TT_ELECTRIC_BUFF_P);
}

HaterRoleData FallenRole(const RoleData& role, const HaterPublication& publication) {
    HaterRoleData fallen{.ID = role.ID,
                         .gender = role.gender,
                         .profession = role.profession,
                         .avatarData = role.avatarData,
                         .curScene = role.curScene,
                         .curFloor = role.curFloor,
                         .mapIdx = role.mapIdx,
                         .curLevel = role.curLevel,
                         .maxEnergyCnt = role.maxEnergyCnt,
                         .posX = publication.position.X,
                         .posY = publication.position.Y,
                         .posZ = publication.position.Z,
                         .battlePower = publication.battlePower};
    TakeTalents(fallen);
    return fallen;
}

std::vector<IDProbabilityPair> EquallyLikely(const std::vector<int>& ids) {
    std::vector<IDProbabilityPair> choices;
    // Four IDs get 0.25 each. An empty list never reaches the division and gives an empty result.
    for (const int id : ids) choices.push_back({id, 1 / float(ids.size())});
    return choices;
}

std::vector<int> SkillsWithin(const WeaponData* weapon, int energy) {
    std::vector<int> skillIDs;
    if (!weapon) return skillIDs;
    for (const SkillInfo& skill : weapon->Skills) {
        const Skill_Skill* row = Skill_Skill::GetData(skill.ID);
        // A skill costs as much energy as its key list is long: with an energy of 3, three keys
        // fit and four don't. Skills without a row or a key list are left out.
        if (row && row->KeyList && std::ssize(*row->KeyList) <= energy) skillIDs.push_back(skill.ID);
    }
    return skillIDs;
}

HaterRoleInfo Snapshot(const HaterPublication& publication) {
    const RoleData& role = *SavedGame().CurrentRole();
    const BagData& bag = *SavedGame().CurrentBag();
    // The behaviour is built from the role's maximum energy and the weapon it holds at this
    // moment.
    return {.RoleData = FallenRole(role, publication),
            .EquipmentData = {bag.hat, bag.ring, bag.shoes, bag.weapon, bag.clothes, bag.legGuard, bag.necklace,
                              bag.handGuard},
            .BattleBehaviour =
                HaterBehaviour(publication.preset, bag.weapon.get(), role.maxEnergyCnt, publication.mushroomIDs),
            .Coin = CoinsToCarry(publication)};
}

template <class Request> Request RequestFor(const HaterPublication& publication, const HaterRoleInfo& snapshot) {
    // Both request types have these fields, so one template fills either. The snapshot travels as
    // JSON text inside the request.
    Request request;
    request.UserID = SavedGame().UserID;
    request.CurrentRoleIdx = SavedGame().CurrentRoleIdx;
    request.Name = SavedGame().Name.value_or("");
    request.IsFake = publication.isFake;
    request.Message = publication.lastWords;
    request.RoleInfo = ToJson(snapshot);
    return request;
}

ReplyStatus Send(const HaterPublication& publication, const HaterRoleInfo& snapshot) {
    if (!publication.fee) return AskServer(RequestFor<AddHaterTaskReqMessage>(publication, snapshot));
    auto request = RequestFor<AddRewardHaterTaskReqMessage>(publication, snapshot);
    request.Fee = *publication.fee;
    return AskServer(request);
}

} // namespace

BattleBehaviour HaterBehaviour(const HaterP& preset, const WeaponData* weapon, int energy,
                               const std::vector<int>& mushroomIDs) {
    BattleBehaviour behaviour;
    behaviour.NormalAttack = {preset.NormalAttackP, {0.5f, 0.5f}};
    behaviour.Skill = {preset.SkillP, EquallyLikely(SkillsWithin(weapon, energy))};
    // Keeps the sum of the weights: 0.5 for attacks, 0.3 for skills and 0.2 for props become 0.8,
    // 0 and 0.2. Otherwise the skill weight would point to an empty list.
    if (behaviour.Skill.List.empty()) behaviour.NormalAttack.P += std::exchange(behaviour.Skill.P, 0.0f);
    behaviour.Prop = {preset.PropP, EquallyLikely(mushroomIDs)};
    return behaviour;
}

FeeProblem CheckFee(const HaterPublication& publication, int unpaidLoss) {
    if (!publication.fee) return FeeProblem::None;
    if (*publication.fee < MIN_FEE) return FeeProblem::TooLow;
    // The leading 0LL widens the whole sum, so that purse and storage together can't overflow an
    // int. With 100 in the purse, a loss of 10 and 20 in storage, a fee of up to 110 passes.
    const long long coins = 0LL + SavedGame().CoinNum - unpaidLoss + SavedGame().StorageItems.coin_num;
    // A fake publication must still reach the lowest fee, but needs no coins for it.
    return publication.isFake || *publication.fee <= coins ? FeeProblem::None : FeeProblem::NotEnoughCoins;
}

bool PublishHater(const HaterPublication& publication) {
    // Taken once and used for both the request and the charge, so the coins that the hater carries
    // are exactly those that the player loses.
    const HaterRoleInfo snapshot = Snapshot(publication);
    if (const ReplyStatus reply = Send(publication, snapshot); !reply) {
        reply.LogFailure();
        return false;
    }
    if (publication.isFake) return true;
    // A plain hater has no fee and pays 0 here. When the fee exceeds the purse, the snapshot holds
    // 0 coins, so the next charge takes nothing more.
    DecreaseCost({CurrencyType::CT_COIN, publication.fee.value_or(0)}, PayFrom::PurseAndStorage);
    AddBalance(CurrencyType::CT_COIN, -snapshot.Coin);
    SavedGame().CurrentRole()->isAlive = false;
    return true;
}

std::vector<int> HaterMushroomIDs() {
    std::vector<int> itemIDs;
    Medicine_Hater::Foreach([&](int, const Medicine_Hater& row) { itemIDs.push_back(row.MedicineID); });
    return itemIDs;
}

} // namespace game
