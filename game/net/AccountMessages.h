#pragma once

#include "game/net/Message.h"

// Signing in, and what the server keeps of an account. Every way of signing in is answered with a
// `RegisterOrLoginResMessage`, or with a generic reply that says why not.

namespace game {

/// Signs in with the device alone.
struct RegisterOrLoginWithDeviceIDReqMessage : RequestMessage<MsgType::MT_DEVICEID_REGISTER_LOGIN_REQ> {
    FIELDS_AFTER(BaseReqMessage, RegisterOrLoginWithDeviceIDReqMessage)
};

/// `Account` is an e-mail address, `Password` the digest of a password.
struct RegisterAccountReqMessage : RequestMessage<MsgType::MT_ACCOUNT_REGISTER_REQ> {
    std::optional<std::string> Account;
    std::optional<std::string> Password;
    int SocialPlatform = 0;

    FIELDS_AFTER(BaseReqMessage, RegisterAccountReqMessage, Account, Password, SocialPlatform)
};

struct LoginWithAccountReqMessage : RequestMessage<MsgType::MT_ACCOUNT_LOGIN_REQ> {
    std::optional<std::string> Account;
    std::optional<std::string> Password;
    int SocialPlatform = 0;

    FIELDS_AFTER(BaseReqMessage, LoginWithAccountReqMessage, Account, Password, SocialPlatform)
};

/// Signs in with the token of an earlier sign-in.
struct LoginWithTokenReqMessage : RequestMessage<MsgType::MT_TOKEN_LOGIN_REQ> {
    int UserID = 0;
    std::optional<std::string> Token;

    FIELDS_AFTER(BaseReqMessage, LoginWithTokenReqMessage, UserID, Token)
};

/// `Account` is the player's id with a social platform, `Password` the access token that it gave out.
struct RegisterOrLoginWithJudgeReqMessage : RequestMessage<MsgType::MT_REGISTER_OR_LOGIN_WITH_JUDGE_REQ> {
    std::optional<std::string> Account;
    std::optional<std::string> Password;
    int SocialPlatform = 0;

    FIELDS_AFTER(BaseReqMessage, RegisterOrLoginWithJudgeReqMessage, Account, Password, SocialPlatform)
};

struct SocialAccountWhetherExistsReqMessage : BaseReqMessage {
    static constexpr MsgType kNumber = MsgType::MT_SOCIAL_ACCOUNT_WHETHER_EXISTS_REQ;

    int SocialPlatform = 0;
    std::optional<std::string> Account;

    FIELDS_AFTER(BaseReqMessage, SocialAccountWhetherExistsReqMessage, SocialPlatform, Account)
};

struct UpdateNameReqMessage : RequestMessage<MsgType::MT_UPDATE_NAME_REQ> {
    int UserID = 0;
    std::optional<std::string> Name;

    FIELDS_AFTER(BaseReqMessage, UpdateNameReqMessage, UserID, Name)
};

/// `Roles` and `BagItems` hold JSON, as the login reply does.
struct UpdateRoleInfoReqMessage : RequestMessage<MsgType::MT_UPDATE_ROLE_INFO_REQ> {
    int UserID = 0;
    std::string Roles;
    std::string BagItems;
    int CurrentRoleIdx = 0;

    FIELDS_AFTER(BaseReqMessage, UpdateRoleInfoReqMessage, UserID, Roles, BagItems, CurrentRoleIdx)
};

/// The saved game. Each field holds what the login reply's field of that name does.
struct UploadSaveReqMessage : RequestMessage<MsgType::MT_UPLOAD_SAVE_REQ> {
    int TimeStamp = 0;
    int UserID = 0;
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

    UploadSaveReqMessage() = default;
    explicit UploadSaveReqMessage(const RegisterOrLoginResMessage& savedGame);
    /// Copies the upload's fields into an account's record. The record's other fields, and those that are null in the
    /// upload, stay unchanged.
    void CopyTo(RegisterOrLoginResMessage& account) const;

    FIELDS_AFTER(BaseReqMessage, UploadSaveReqMessage, TimeStamp, UserID, CoinNum, DiamondNum, HaterCoinNum,
                 CurrentRoleIdx, Roles, BagItems, StoryBagItems, StorageItems, MonsterDatas, HaterDatas, DoorDatas,
                 BoxDatas, PropDatas, HolographicDatas, BattleDatas, PropBarDatas, ViewedStoryIDs, RandomEventDatas,
                 PurifyAltarDatas, TombstoneDatas, DeadMessageDatas, NotificationDatas, NonRewardHaterDatas,
                 NonRewardSelfHaterDatas, RewardSelfHaterDatas, TutorialFlagData, AchievementFlagData, TaskDatas,
                 VisitedRoomIDs, TalentProgress, ViewedHolographicIDs)
};

// These upload single parts of the saved game.

struct UploadTutorialFlagDataReqMessage : RequestMessage<MsgType::MT_UPLOAD_TUTORIAL_FLAG_DATA_REQ> {
    int UserID = 0;
    std::string TutorialFlagData = "{}";

    FIELDS_AFTER(BaseReqMessage, UploadTutorialFlagDataReqMessage, UserID, TutorialFlagData)
};

struct UploadAchievementFlagDataReqMessage : RequestMessage<MsgType::MT_UPLOAD_ACHIEVEMENT_FLAG_DATA_REQ> {
    int UserID = 0;
    std::string AchievementFlagData = "{}";

    FIELDS_AFTER(BaseReqMessage, UploadAchievementFlagDataReqMessage, UserID, AchievementFlagData)
};

struct UploadTaskDatasReqMessage : RequestMessage<MsgType::MT_UPLOAD_TASK_DATAS_REQ> {
    int UserID = 0;
    std::string TaskDatas = R"({"TaskIDs":[], "CompleteProgress":{}})";

    FIELDS_AFTER(BaseReqMessage, UploadTaskDatasReqMessage, UserID, TaskDatas)
};

} // namespace game
