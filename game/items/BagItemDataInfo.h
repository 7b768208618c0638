#pragma once

#include "game/records/Items.h"

#include <string>
#include <vector>

// An item in words: the finished lines that every panel shows which describes an item.

namespace game {

struct BagItemDataInfo {
    struct SkillDataInfo {
        Element element = Element::E_NONE;
        /// 0 punch, 1 kick.
        std::vector<int> keys;
    };

    std::string Name;
    std::string Tips;
    bool IsEquipment = false;
    bool Purified = false;
    /// For equipment two lines of basic and six of wash attributes. Missing ones are empty.
    std::vector<std::string> BasicAttr;
    std::vector<std::string> WashAttr;
    std::string SuitName;
    /// A line for each bonus of the suit, lit when the worn pieces give it; three empty ones without a suit.
    std::vector<std::string> SuitAttr;
    std::vector<SkillDataInfo> skills;

    /// `unknown` hides all values: the gamble store sells a pig in a poke.
    static BagItemDataInfo GetBagItemDataInfo(const BagItemData& item, bool unknown);
};

/// The name of an attribute in the player's language; empty for a number that is none.
std::string GenAttribString(EquipAttribute attribute);

} // namespace game
