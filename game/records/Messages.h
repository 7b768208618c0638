#pragma once

#include "game/records/Engine.h"

// The base classes of all messages, and the reply that carries a saved game. The other messages are in game/net.

namespace game {

enum class RequestType : int { RESP_NEED, RESP_NOT_NEED };

struct BaseMessage {
    int MsgID = 0;
    RequestType ReqType = RequestType::RESP_NOT_NEED;
    /// Seconds.
    float Timeout = 0;

    virtual ~BaseMessage() = default;
    virtual const RecordType& DynamicFields() const { return FieldsOf(); }

    FIELDS(BaseMessage, MsgID, ReqType, Timeout)
};

/// The generic reply, and the base of all others.
struct BaseResMessage : BaseMessage {
    int ErrorCode = 0;
    std::string ErrorMessage;
    int IntArg = 0;
    int IntArg2 = 0;

    FIELDS_AFTER(BaseMessage, BaseResMessage, ErrorCode, ErrorMessage, IntArg, IntArg2)
};

/// The reply to a login: the account and its whole saved game. The save file holds the same record.
/// Each text from `Roles` on is the JSON of the saved game's field of that name.
struct RegisterOrLoginResMessage : BaseResMessage {
    int TimeStamp = 0;
    int UserID = 0;
    int SocialPlatform = 0;
    std::optional<std::string> Name;
    std::optional<std::string> Token;
    int CoinNum = 0;
    int DiamondNum = 0;
    int HaterCoinNum = 0;
    int CurrentRoleIdx = 0;
    std::optional<std::string> Roles;
    std::optional<std::string> BagItems;
    std::optional<std::string> StoryBagItems;
    std::optional<std::string> StorageItems;
    std::optional<std::string> MonsterDatas;
    std::optional<std::string> HaterDatas;
    std::optional<std::string> DoorDatas;
    std::optional<std::string> BoxDatas;
    std::optional<std::string> PropDatas;
    std::optional<std::string> HolographicDatas;
    std::optional<std::string> BattleDatas;
    std::optional<std::string> PropBarDatas;
    std::optional<std::string> ViewedStoryIDs;
    std::optional<std::string> RandomEventDatas;
    std::optional<std::string> PurifyAltarDatas;
    std::optional<std::string> TombstoneDatas;
    std::optional<std::string> DeadMessageDatas;
    std::optional<std::string> NotificationDatas;
    std::optional<std::string> NonRewardHaterDatas;
    std::optional<std::string> NonRewardSelfHaterDatas;
    std::optional<std::string> RewardSelfHaterDatas;
    std::optional<std::string> TutorialFlagData;
    std::optional<std::string> AchievementFlagData;
    std::optional<std::string> TaskDatas;
    std::optional<std::string> VisitedRoomIDs;
    std::optional<std::string> TalentProgress;
    std::optional<std::string> ViewedHolographicIDs;

    /// Parses old and partial records too. Returns null if the text is no such record or lacks a required member.
    static std::shared_ptr<RegisterOrLoginResMessage> DeserializeFromString(std::string_view text);

    FIELDS_AFTER(BaseResMessage, RegisterOrLoginResMessage, TimeStamp, UserID, SocialPlatform, Name, Token, CoinNum,
                 DiamondNum, HaterCoinNum, CurrentRoleIdx, Roles, BagItems, StoryBagItems, StorageItems, MonsterDatas,
                 HaterDatas, DoorDatas, BoxDatas, PropDatas, HolographicDatas, BattleDatas, PropBarDatas,
                 ViewedStoryIDs, RandomEventDatas, PurifyAltarDatas, TombstoneDatas, DeadMessageDatas,
                 NotificationDatas, NonRewardHaterDatas, NonRewardSelfHaterDatas, RewardSelfHaterDatas,
                 TutorialFlagData, AchievementFlagData, TaskDatas, VisitedRoomIDs, TalentProgress, ViewedHolographicIDs)
};

} // namespace game
