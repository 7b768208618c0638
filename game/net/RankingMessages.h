/*
 * Defines requests for ranking data, each followed by the reply that carries its entries in a
 * single list. The template argument of the base ties a type to its message number, and
 * FIELDS_AFTER names the base and then the fields that the type adds. A new field therefore has to
 * be entered in both places.
 */
#pragma once

#include "game/net/Message.h"
#include "game/records/Rankings.h"

// The leaderboards, and the best players for the statues in the hall.

namespace game {

struct GetFloorRankingListReqMessage : RequestMessage<MsgType::MT_GET_FLOOR_RANKING_LIST_REQ> {
    FIELDS_AFTER(BaseReqMessage, GetFloorRankingListReqMessage)
};

struct GetFloorRankingListResMessage : ReplyMessage<MsgType::MT_GET_FLOOR_RANKING_LIST_RES> {
    std::vector<FloorRankingListItem> List;

    FIELDS_AFTER(BaseResMessage, GetFloorRankingListResMessage, List)
};

struct GetPlayerKillCountListReqMessage : RequestMessage<MsgType::MT_GET_PLAYER_KILL_COUNT_LIST_REQ> {
    // The caller has to fill this in, because 0 is only the initial value. The other requests for
    // kill counts and rankings add no field.
    int UserID = 0;

    FIELDS_AFTER(BaseReqMessage, GetPlayerKillCountListReqMessage, UserID)
};

struct GetPlayerKillCountListResMessage : ReplyMessage<MsgType::MT_GET_PLAYER_KILL_COUNT_LIST_RES> {
    std::vector<PlayerKillCountItem> List;

    FIELDS_AFTER(BaseResMessage, GetPlayerKillCountListResMessage, List)
};

struct GetHaterKillCountListReqMessage : RequestMessage<MsgType::MT_GET_HATER_KILL_COUNT_LIST_REQ> {
    FIELDS_AFTER(BaseReqMessage, GetHaterKillCountListReqMessage)
};

struct GetHaterKillCountListResMessage : ReplyMessage<MsgType::MT_GET_HATER_KILL_COUNT_LIST_RES> {
    std::vector<HaterKillCountItem> List;

    FIELDS_AFTER(BaseResMessage, GetHaterKillCountListResMessage, List)
};

struct GetPlayerBattlePowerRankingListReqMessage : RequestMessage<MsgType::MT_GET_PLAYER_BATTLEPOWER_RANKING_LIST_REQ> {
    FIELDS_AFTER(BaseReqMessage, GetPlayerBattlePowerRankingListReqMessage)
};

struct GetPlayerBattlePowerRankingListResMessage : ReplyMessage<MsgType::MT_GET_PLAYER_BATTLEPOWER_RANKING_LIST_RES> {
    std::vector<PlayerBattlePowerRankingListItem> List;

    FIELDS_AFTER(BaseResMessage, GetPlayerBattlePowerRankingListResMessage, List)
};

struct GetTopPlayerDataReqMessage : RequestMessage<MsgType::MT_GET_TOP_PLAYER_DATA_REQ> {
    // A caller that leaves this alone asks for 3 players.
    int Num = 3;

    FIELDS_AFTER(BaseReqMessage, GetTopPlayerDataReqMessage, Num)
};

struct GetTopPlayerDataResMessage : ReplyMessage<MsgType::MT_GET_TOP_PLAYER_DATA_RES> {
    // The reply doesn't repeat Num, so go by the size of this list and don't assume that index Num
    // - 1 exists.
    std::vector<TopPlayerDataItem> List;

    FIELDS_AFTER(BaseResMessage, GetTopPlayerDataResMessage, List)
};

} // namespace game
