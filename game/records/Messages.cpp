/*
 * Reads a login reply by walking over the record's field table and looking up each name in the
 * JSON. A new field is therefore required at once, and older texts are refused, unless its name is
 * also added to CanBeAbsent.
 */
#include "game/records/Messages.h"

#include <algorithm>

namespace game {

static bool CanBeAbsent(std::string_view member) {
    constexpr std::string_view younger[] = {"TimeStamp", "SocialPlatform", "HaterCoinNum", "ViewedHolographicIDs"};
    return std::ranges::find(younger, member) != std::end(younger);
}

std::shared_ptr<RegisterOrLoginResMessage> RegisterOrLoginResMessage::DeserializeFromString(std::string_view text) {
    try {
        const auto object = ParseJson(text);
        auto record = std::make_shared<RegisterOrLoginResMessage>();
        // Set before the loop, so that a text without this member yields an empty JSON list and
        // not an absent value.
        record->ViewedHolographicIDs = "[]";
        for (const Field& field : FieldsOf().fields) {
            if (const Json* member = JsonMember(*object, field.name))
                field.type().read(field.at(record.get()), *member);
            else if (!CanBeAbsent(field.name))
                return nullptr;
        }
        return record;
    } catch (const JsonError&) {
        return nullptr;
    }
}

} // namespace game
