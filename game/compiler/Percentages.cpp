/*
 * Replaces each percentage in a cell by a whole number, its share of a planned quantity at a given
 * level. The sheet and the column decide the quantity; in attribute columns each piece between two
 * | has its own, chosen by the number before the colon. Cells without a quantity or without a %
 * come back unchanged.
 */
#include "game/compiler/Percentages.h"

#include "engine/base/Text.h"
#include "game/records/Engine.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

/// Names the planned quantity that the percentages in one column refer to.
struct PercentColumn {
    std::string_view sheet;
    std::string_view column;
    std::string_view quantity;
};

/// Marks a column with values like "attribute:...", where the attribute decides the quantity.
constexpr std::string_view kByAttribute = "attribute";
// The index is the attribute's number, so the order matters. Number 0 has no quantity, and a piece
// with it keeps its percentages.
constexpr std::string_view kAttributes[] = {"",         "Attack",       "Armor",        "HP",
                                            "Critical", "AntiCritical", "CriticalTime", "ArmorPenetration"};

/// Sheet names are matched as prefixes.
constexpr PercentColumn kPercentColumns[] = {
    {"Player_Player2", "Exp", "LevelExp"},
    {"Player_Player2", "HP", "HP"},
    {"Player_Player2", "Attack", "Attack"},
    {"Player_Player2", "Armor", "Armor"},
    {"Player_Player2", "Critical", "Critical"},
    {"Player_Player2", "AntiCritical", "AntiCritical"},
    {"Player_Player2", "CriticalTime", "CriticalTime"},
    {"Player_Player2", "ArmorPenetration", "ArmorPenetration"},
    {"Monster_Monster", "HP", "MonsterHP"},
    {"Monster_Monster", "Attack", "MonsterAttack"},
    {"Monster_Monster", "Armor", "Armor"},
    {"Monster_Monster", "Critical", "Critical"},
    {"Monster_Monster", "AntiCritical", "AntiCritical"},
    {"Monster_Monster", "CriticalTime", "CriticalTime"},
    {"Monster_Monster", "ArmorPenetration", "ArmorPenetration"},
    {"Monster_Monster", "Exp", "FightExp"},
    {"Monster_Monster", "Coin", "FightCoins"},
    {"Equipment_Equipment", "BasicAttr", kByAttribute},
    {"Equipment_Equipment", "WashAttr", kByAttribute},
    {"Equipment_Suit", "", kByAttribute},
    {"Equipment_RefineNewAttr", "", kByAttribute},
    {"Equipment_Strengthen", "CoinCost", "FloorCoins"},
    {"InAppPurchase_Store", "", "FloorCoins"},
    {"InAppPurchase_Gamble", "", "FloorCoins"},
};

std::string_view QuantityOf(std::string_view sheet, std::string_view column) {
    // The first match wins, and an empty column stands for all columns of the sheet.
    const auto found = std::ranges::find_if(kPercentColumns, [&](const PercentColumn& grown) {
        return sheet.starts_with(grown.sheet) && (grown.column.empty() || grown.column == column);
    });
    return found == std::end(kPercentColumns) ? std::string_view() : found->quantity;
}

// With a whole of 50, "1:20%,25%" becomes "1:10,13": the first % gives 0.2 * 50 = 10, the second
// 12.5, which lround takes up to 13.
std::string ApplyPercentages(std::string_view piece, double whole) {
    std::string result;
    while (true) {
        const std::size_t percent = piece.find('%');
        if (percent == std::string_view::npos) return result.append(piece);
        // Goes back from the % over digits and dots to find where the number starts; what stands
        // before it is copied.
        const std::size_t before = piece.find_last_not_of("0123456789.", percent - 1);
        const std::size_t start = before == std::string_view::npos ? 0 : before + 1;
        const double share = ParseNumber<double>(piece.substr(start, percent - start)).value_or(0) / 100;
        // The result is at least 1, so a small share of a small quantity doesn't vanish.
        result.append(piece.substr(0, start)).append(std::to_string(std::max(1L, std::lround(share * whole))));
        piece.remove_prefix(percent + 1);
    }
}

} // namespace

std::string WithoutPercentages(const std::string& cell, std::string_view sheet, std::string_view column,
                               const Growth& growth, int level) {
    const std::string_view quantity = QuantityOf(sheet, column);
    if (quantity.empty() || cell.find('%') == std::string::npos) return cell;

    std::string result;
    for (const std::string& piece : Split(cell, '|')) {
        std::string_view of = quantity;
        if (quantity == kByAttribute) {
            // In "1:20%|3:5%" the first piece is a share of Attack, the second of HP.
            const int attribute = ParseNumber<int>(piece.substr(0, piece.find(':'))).value_or(0);
            // A number outside the table gives an empty quantity, and the piece is then copied as
            // it is.
            of = attribute > 0 && attribute < static_cast<int>(std::size(kAttributes)) ? kAttributes[attribute] : "";
        }
        result += (result.empty() ? "" : "|") + (of.empty() ? piece : ApplyPercentages(piece, growth.At(of, level)));
    }
    return result;
}

} // namespace game
