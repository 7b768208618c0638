/*
 * Brings the server's news into the saved game and onto the screen. FetchHaters and
 * FetchFreedRoles store the notices in the saved game, where TakeBackRoles reads them to revive
 * roles, pay their coins and queue messages. TakeBackRoles must therefore run after a successful
 * fetch. ReqSysMessage is independent of this: it passes mail with rewards straight to its window.
 * A request that fails is logged and changes nothing in the saved game.
 */
#include "game/core/scene/LevelNews.h"

#include "game/core/save/SaveFile.h"
#include "game/core/scene/SaveUpload.h"
#include "game/core/screens/UIManager.h"
#include "game/designdata/Localization.h"
#include "game/exploration/screens/UIKeysPanel.h"
#include "game/items/Prices.h"
#include "game/items/RoleStats.h"
#include "game/net/HaterMessages.h"
#include "game/net/NotificationMgr.h"
#include "game/net/ServerReply.h"
#include "game/net/StoreMessages.h"
#include "game/records/Utils.h"
#include "game/social/PlayerText.h"
#include "game/social/screens/SystemNotificationUI.h"

#include <algorithm>
#include <cstdio>

namespace game {

// The lists are replaced together, and only once an answer has arrived. EnterLevel relies on the
// result: after false it doesn't go through the notices, which would still be those of an earlier
// fetch.
bool FetchHaters(GameProgressData& savedGame) {
    const RoleData& role = *savedGame.CurrentRole();
    GetHatersAndNotificationsReqMessage request;
    request.UserID = savedGame.UserID;
    request.RoleIdx = savedGame.CurrentRoleIdx;
    request.CurScene = role.curScene;
    request.CurFloor = role.curFloor;
    request.MapIdx = role.mapIdx;
    const auto answer = AskServer<GetHatersAndNotificationsResMessage>(request);
    if (!answer) {
        answer.LogFailure();
        return false;
    }
    savedGame.TombstoneDatas = answer->Tombstone;
    savedGame.DeadMessageDatas = answer->DeadMessage;
    savedGame.NotificationDatas = answer->Notification;
    savedGame.NonRewardHaterDatas = answer->NonRewardHater;
    savedGame.NonRewardSelfHaterDatas = answer->NonRewardSelfHater;
    savedGame.RewardSelfHaterDatas = answer->RewardSelfHater;
    return true;
}

/// Returns the local date and time, or an empty text for -1.
static std::string TimeText(int unixTime) {
    if (unixTime == -1) return "";
    const DateTime time = FromTimestamp(unixTime);
    char text[32];
    // Zero padding keeps the width fixed, as in 2024-03-05 09:07:00. That takes 19 characters, so
    // 32 leave room to spare.
    std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", time.year, time.month, time.day, time.hour,
                  time.minute, time.second);
    return text;
}

bool TakeBackRoles(GameProgressData& savedGame) {
    bool cameBack = false;
    for (const NotificationData& notice : savedGame.NotificationDatas) {
        const auto info = BaseNotificationInfo::DeserializeNotificationInfo(notice.Info);
        const auto* bounty = dynamic_cast<const RewardHaterFinishedNotificationInfo*>(info.get());
        // Other kinds of notice give a null pointer here and are skipped. Revive comes before the
        // payment, so a notice whose role it doesn't revive pays nothing and shows no message.
        if (!bounty || !Revive(bounty->RoleIdx)) continue;
        cameBack = true;
        // A negative amount counts as 0, so a notice can't take coins away.
        AddBalance(CurrencyType::CT_COIN, std::max(0, bounty->Coin));
        AddBalance(CurrencyType::CT_HATERCOIN, std::max(0, bounty->HaterCoin));
        // Each revived role adds its own message, and GlobalInstance shows them one at a time.
        NotificationMgr::Instance().Notifications.push_back(Format(
            Localization::TEXT_REWARDHATERTASKHASBEENFINISHED(), ToPlainLine(bounty->CompleterName, kLongestName),
            TimeText(bounty->CompleteTime), bounty->Coin, bounty->HaterCoin));
    }
    return cameBack;
}

bool FetchFreedRoles(GameProgressData& savedGame) {
    // Empty role slots don't count as dead. If no role is dead, the server isn't asked at all.
    if (std::ranges::none_of(savedGame.Roles, [](const auto& role) { return role && !role->isAlive; })) return false;
    GetHatersAndNotificationsReqMessage request;
    request.UserID = savedGame.UserID;
    // Only the notifications are used. In the hall, floor 0, the server adds no other players' dead roles.
    request.CurFloor = 0;
    const auto answer = AskServer<GetHatersAndNotificationsResMessage>(request);
    if (!answer) {
        answer.LogFailure();
        return false;
    }
    // The answer's other lists are left out, so those in the saved game stay as they were.
    savedGame.NotificationDatas = answer->Notification;
    if (!TakeBackRoles(savedGame)) return false;
    // The server repeats a notice only if an upload shows the role still dead.
    SaveToUserSaveFile(savedGame.UserID);
    // Entering the game sends the living role without the coins, so another device would never get them.
    UploadLevelEntry(savedGame, true);
    return true;
}

void ReqSysMessage() {
    GetSystemMessagesReqMessage request;
    request.UserID = GameProgressData::Instance()->UserID;
    const auto answer = AskServer<GetSystemMessagesResMessage>(request);
    if (!answer) return answer.LogFailure();
    std::vector<SysRewardMsg> mail;
    for (const NotificationData& notice : answer->List) {
        const auto info = BaseNotificationInfo::DeserializeNotificationInfo(notice.Info);
        // The cast pointer shares ownership, so the reward outlives this loop inside the mail
        // list.
        if (auto reward = std::dynamic_pointer_cast<SysRewardNotificationInfo>(info))
            mail.push_back({notice.ID, notice.Message, reward});
    }
    // Without mail, neither the window nor the mark on the keys panel is touched.
    if (mail.empty()) return;
    UIManager::Inst().systemNotificationUI->LoadData(mail);
    UIManager::Inst().keysPanel->ShowSystemMessagePointImg(true);
}

} // namespace game
