#pragma once

#include "game/records/Haters.h"

// Leaves the current role behind as a hater: what that costs, and the snapshot that the server keeps.
//
// The player pays in this order:
//   1. a tenth of the coins for a lost fight against a hater (BattleControl takes it once the server knows),
//   2. the bounty, from the purse first and then from the storage,
//   3. a fifth of the coins that are left, which the hater carries.
// With 100 coins and a bounty of 10, the hater carries 18 and the player keeps 72. The last two are only taken when
// the server has accepted the hater, so a failed publication can be tried again at no cost.

namespace game {

/// The lowest bounty.
inline constexpr int MIN_FEE = 10;
/// The most characters of last words that are typed or shown.
inline constexpr int kLongestLastWords = 40;

/// What the player has chosen, and what only the scene knows about the role.
struct HaterPublication {
    std::string lastWords;
    /// The bounty in coins. Empty for a plain hater.
    std::optional<int> fee;
    HaterP preset;
    std::vector<int> mushroomIDs;
    Position position;
    float battlePower = 0;
    /// A developer's test costs nothing and leaves the role alive.
    bool isFake = false;
};

enum class FeeProblem { None, TooLow, NotEnoughCoins };

/// `unpaidLoss` is what a lost fight will still take from the purse before the bounty is paid.
FeeProblem CheckFee(const HaterPublication& publication, int unpaidLoss);

/// Sends the hater to the server. If it is accepted, takes the charges, marks the role dead and returns true; the
/// caller then saves. Otherwise changes nothing. The fee must have passed CheckFee.
bool PublishHater(const HaterPublication& publication);

/// Returns how a hater fights: by the preset's weights, with the mushrooms and with those skills of the weapon that
/// its energy allows. Without any skill, their weight goes to normal attacks.
BattleBehaviour HaterBehaviour(const HaterP& preset, const WeaponData* weapon, int energy,
                               const std::vector<int>& mushroomIDs);

/// Returns the item IDs of all mushrooms that a hater may carry.
std::vector<int> HaterMushroomIDs();

} // namespace game
