#pragma once

#include "game/designdata/Localization.h"
#include "game/net/Message.h"
#include "game/records/Notifications.h"
#include "game/records/Stores.h"

// What the server sells and gives away: the gamble store, the daily sign-in, the lucky wheel, rewards by
// system mail, and the catalogue of the test store.

namespace game {

struct GetGambleDataReqMessage : RequestMessage<MsgType::MT_GET_GAMBLE_DATA_REQ> {
    bool IsRefresh = true;
    int UserID = -1;

    FIELDS_AFTER(BaseReqMessage, GetGambleDataReqMessage, IsRefresh, UserID)
};

/// `CrrncyType` is a `CurrencyType`.
struct GetGambleDataResMessage : ReplyMessage<MsgType::MT_GET_GAMBLE_DATA_RES> {
    int TotalTimes = 0;
    int LeftTimes = 5;
    int RefreshPrice = 100;
    int CrrncyType = 0;
    std::vector<GambleItemRespData> Items;

    FIELDS_AFTER(BaseResMessage, GetGambleDataResMessage, TotalTimes, LeftTimes, RefreshPrice, CrrncyType, Items)
};

struct GetDailyBonusSettingsReqMessage : RequestMessage<MsgType::MT_GET_DAILY_BONUS_SETTINGS_REQ> {
    FIELDS_AFTER(BaseReqMessage, GetDailyBonusSettingsReqMessage)
};

/// `Bonus` has one list a day.
struct GetDailyBonusSettingsResMessage : ReplyMessage<MsgType::MT_GET_DAILY_BONUS_SETTINGS_RES> {
    int SettingID = 0;
    std::vector<std::vector<DailyBonusSettingItem>> Bonus;

    FIELDS_AFTER(BaseResMessage, GetDailyBonusSettingsResMessage, SettingID, Bonus)
};

struct GetDailyBonusRecordReqMessage : RequestMessage<MsgType::MT_GET_DAILY_BONUS_RECORD_REQ> {
    int UserID = 0;
    int SettingID = 0;

    FIELDS_AFTER(BaseReqMessage, GetDailyBonusRecordReqMessage, UserID, SettingID)
};

/// Days count from 1; `Record` lists the signed ones. `StartDate` is a Unix time.
struct GetDailyBonusRecordResMessage : ReplyMessage<MsgType::MT_GET_DAILY_BONUS_RECORD_RES> {
    int SettingID = 0;
    int UserID = 0;
    int LastDayIdx = 0;
    int StartDate = 0;
    std::vector<int> Record;

    FIELDS_AFTER(BaseResMessage, GetDailyBonusRecordResMessage, SettingID, UserID, LastDayIdx, StartDate, Record)
};

/// Claims today's sign-in reward.
struct SetDailyBonusRecordReqMessage : RequestMessage<MsgType::MT_SET_DAILY_BONUS_RECORD_REQ> {
    int UserID = 0;
    int SettingID = 0;

    FIELDS_AFTER(BaseReqMessage, SetDailyBonusRecordReqMessage, UserID, SettingID)
};

struct GetLuckyWheelDataReqMessage : RequestMessage<MsgType::MT_GET_LUCKYWHEEL_DATA_REQ> {
    FIELDS_AFTER(BaseReqMessage, GetLuckyWheelDataReqMessage)
};

struct GetLuckyWheelDataResMessage : ReplyMessage<MsgType::MT_GET_LUCKYWHEEL_DATA_RES> {
    std::optional<std::string> LuckyWheeldata;

    FIELDS_AFTER(BaseResMessage, GetLuckyWheelDataResMessage, LuckyWheeldata)
};

/// It has no message number, so it is never sent. `CrrncyType` is a `CurrencyType`.
struct GetLuckyWheelResMessage : BaseResMessage {
    int TotalTimes = 0;
    int LeftTimes = 5;
    int RefreshPrice = 100;
    int CrrncyType = 1;

    FIELDS_AFTER(BaseResMessage, GetLuckyWheelResMessage, TotalTimes, LeftTimes, RefreshPrice, CrrncyType)
};

struct GetSystemMessagesReqMessage : RequestMessage<MsgType::MT_GET_SYSTEM_MESSAGES_REQ> {
    int UserID = 0;

    FIELDS_AFTER(BaseReqMessage, GetSystemMessagesReqMessage, UserID)
};

struct GetSystemMessagesResMessage : ReplyMessage<MsgType::MT_GET_SYSTEM_MESSAGES_RES> {
    std::vector<NotificationData> List;

    FIELDS_AFTER(BaseResMessage, GetSystemMessagesResMessage, List)
};

/// Says that the reward of a system mail was taken.
struct SetSystemMessageSentStatusReqMessage : RequestMessage<MsgType::MT_SET_SYSTEM_MESSAGE_SENT_STATUS_REQ> {
    int UserID = 0;
    int MessageID = 0;

    FIELDS_AFTER(BaseReqMessage, SetSystemMessageSentStatusReqMessage, UserID, MessageID)
};

// The test store. Its catalogue is fetched again when the version changed.

struct GetStoreVersionReqMessage : RequestMessage<MsgType::MT_GET_STORE_VERSION_REQ> {
    std::string Lang = EnumName(LocalizationMgr::CurrentLanguage());
    std::string Country = AppVersion::Country;
    std::string Platform = "Android";

    FIELDS_AFTER(BaseReqMessage, GetStoreVersionReqMessage, Lang, Country, Platform)
};

struct GetStoreVersionResMessage : ReplyMessage<MsgType::MT_GET_STORE_VERSION_RES> {
    int Version = 0;

    FIELDS_AFTER(BaseResMessage, GetStoreVersionResMessage, Version)
};

struct GetStoreDataReqMessage : RequestMessage<MsgType::MT_GET_STORE_DATA_REQ> {
    std::string Lang = EnumName(LocalizationMgr::CurrentLanguage());
    std::string Country = AppVersion::Country;
    std::string Platform = "Android";
    int Version = 0;

    FIELDS_AFTER(BaseReqMessage, GetStoreDataReqMessage, Lang, Country, Platform, Version)
};

struct GetStoreDataResMessage : ReplyMessage<MsgType::MT_GET_STORE_DATA_RES> {
    std::vector<TabNameInfo> Tabs;
    std::vector<TabInfo> TabsInfo;

    /// Returns the catalogue with its entries parsed. Throws JsonError.
    StoreData ToStoreData() const;

    FIELDS_AFTER(BaseResMessage, GetStoreDataResMessage, Tabs, TabsInfo)
};

} // namespace game
