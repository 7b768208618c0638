/*
 * Builds the requests that list the offered and the accepted bounties and that accept one, filling
 * them from the saved game without changing it. Replies with a list pass through AskForTasks,
 * which removes null entries before a caller sees them.
 */
#include "game/social/Bounties.h"

#include "engine/base/Log.h"
#include "game/records/GameProgressData.h"

namespace game {

template <class Reply> static ServerReply<Reply> AskForTasks(const MessageWithType& request) {
    const auto reply = AskServer<Reply>(request);
    // The reply is tested first, so a failed one is returned as it is, for the caller to handle.
    if (reply && std::erase(reply->List, nullptr) > 0) Log::Warning("Left out empty entries of a list of bounties");
    return reply;
}

ServerReply<GetHaterTaskListResMessage> FetchOpenBounties() {
    GameProgressData& savedGame = *GameProgressData::Instance();
    GetHaterTaskListReqMessage request;
    request.UserID = savedGame.UserID;
    // Needs a current role, because its place is part of the question.
    request.CurScene = savedGame.CurrentRole()->curScene;
    request.CurFloor = savedGame.CurrentRole()->curFloor;
    request.Num = 50;
    return AskForTasks<GetHaterTaskListResMessage>(request);
}

ServerReply<GetRewardHaterTaskResMessage> FetchAcceptedBounties() {
    GetRewardHaterTaskReqMessage request;
    request.UserID = GameProgressData::Instance()->UserID;
    return AskForTasks<GetRewardHaterTaskResMessage>(request);
}

ReplyStatus AcceptBounty(int taskID) {
    AcceptRewardHaterTaskReqMessage request;
    request.UserID = GameProgressData::Instance()->UserID;
    request.TaskID = taskID;
    return AskServer(request);
}

} // namespace game
