/*
 * Turns a payload's JSON into the record that its type calls for. The type is read on its own
 * first, because it decides which class to create; the whole object is then read into that new
 * record.
 */
#include "game/records/Notifications.h"

namespace game {

static std::shared_ptr<BaseNotificationInfo> NewPayload(NotificationType type) {
    switch (type) {
    case NotificationType::NT_NONE:
        return std::make_shared<BaseNotificationInfo>();
    case NotificationType::NT_REWARDHATERFINISHED:
        return std::make_shared<RewardHaterFinishedNotificationInfo>();
    case NotificationType::NT_SYSREWARD:
        return std::make_shared<SysRewardNotificationInfo>();
    // NT_ADDDIAMOND ends here as well as numbers outside the enum.
    default:
        return nullptr; // diamonds are never credited from a notification
    }
}

std::shared_ptr<BaseNotificationInfo> BaseNotificationInfo::DeserializeNotificationInfo(std::string_view text) {
    try {
        const auto object = ParseJson(text);
        const Json* member = JsonMember(*object, "Type");
        if (!member) return nullptr;
        NotificationType type{};
        ValueOps<NotificationType>::Read(type, *member);
        auto payload = NewPayload(type);
        // The check is needed because NewPayload returns null for types that it doesn't accept.
        if (payload) ValueOps<BaseNotificationInfo>::Read(*payload, *object);
        return payload;
    } catch (const JsonError&) {
        return nullptr;
    }
}

} // namespace game
