/*
 * Sorts placeholders into kinds by their type and subtype. A subtype means something only together
 * with its type, so the subtype tests here are paired with a type test.
 */
#include "game/records/MapThings.h"

namespace game {

bool IsTombstone(const PlaceholderParam& thing) {
    using enum GlobalEnums::PropType;
    const auto kind = GlobalEnums::PropType(thing.subType);
    // The tombstones form two separate ranges of the enum, so one comparison from first to last
    // isn't used.
    return thing.type == unsigned(EnumType::Prop) &&
           ((kind >= TombstoneProp && kind <= TombstoneProp8) || (kind >= TombstoneProp9 && kind <= TombstoneProp17));
}

bool HasInteractArea(const PlaceholderParam& thing) {
    const auto type = EnumType(thing.type);
    // Relies on the enum's order: every building numbered up to Podium counts as a station.
    const bool isStation = type == EnumType::Building && thing.subType <= unsigned(GlobalEnums::BuildingType::Podium);
    return isStation || type == EnumType::NPC || type == EnumType::HoloGraphic ||
           type == EnumType::RadomEventBuilding || IsTombstone(thing);
}

unsigned InteractMargin(const PlaceholderParam& thing) {
    const bool isMerchant =
        thing.type == unsigned(EnumType::NPC) && thing.subType == unsigned(GlobalEnums::NPCType::MysticalMerchant);
    return isMerchant ? 1 : 0;
}

} // namespace game
