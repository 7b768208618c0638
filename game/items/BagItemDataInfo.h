#pragma once

#include "game/records/Items.h"

#include <string>
#include <vector>

// The description of an item as finished display strings, shared by all panels that show item details.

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
    /// For equipment at least two lines of basic and six of wash attributes. Missing ones are empty.
    std::vector<std::string> BasicAttr;
    std::vector<std::string> WashAttr;
    std::string SuitName;
    /// A line for each bonus of the suit, lit when the worn pieces give it; three empty ones without a suit.
    std::vector<std::string> SuitAttr;
    std::vector<SkillDataInfo> skills;

    /// `unknown` replaces all values with "???", for the gamble store.
    static BagItemDataInfo GetBagItemDataInfo(const BagItemData& item, bool unknown);
};

/// Returns the localized name of an attribute, or an empty string for an unknown value.
std::string GenAttribString(EquipAttribute attribute);

} // namespace game
