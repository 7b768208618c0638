/*
 * Creates catalogue entries of the class that their `Type` names. MakeFrom only picks the class
 * and leaves the members at their defaults, `Type` included.
 */
#include "game/records/Stores.h"

#include "engine/base/Text.h"

namespace game {

std::shared_ptr<BaseStoreData> BaseStoreData::MakeFrom(const Json& from) {
    const Json* type = JsonMember(from, "Type");
    // A `Type` that is null counts as missing and must be caught before it is read as a string.
    if (!type || IsNull(*type)) return nullptr;
    const std::string& name = JsonString(*type);
    if (name == "Diamond") return std::make_shared<DiamondStoreData>();
    if (name == "Coin") return std::make_shared<CoinStoreData>();
    if (name == "BagItemData") return std::make_shared<BagItemStoreData>();
    return nullptr;
}

std::shared_ptr<BaseStoreData> BaseStoreData::DeserializeStoreData(std::string_view text) {
    // Refuses texts such as a list or a bare null before parsing; blanks around the object do no
    // harm.
    if (!Trim(text).starts_with('{')) throw JsonError("a record of the catalogue must be an object");
    std::shared_ptr<BaseStoreData> entry;
    FromJson(text, entry);
    return entry;
}

} // namespace game
