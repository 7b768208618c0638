/*
 * Defines the messages that are exchanged around the game proper, as plain structs whose base
 * fixes the message number. A sender fills in the fields of a request, some of which already start
 * with the values of this build, and reads the answer from the matching reply where one is
 * defined. FIELDS and FIELDS_AFTER list the members by name, so a member has to be kept in step
 * with its list.
 */
#pragma once

#include "game/net/Message.h"
#include "game/records/Stores.h"

// Start-up and services: whether the server is open, whether the game is up to date, bulletins, the
// error log, feedback.

namespace game {

/// Answered with `ERR_OK`, `ERR_SERVER_STOPPED` or `ERR_SERVER_MAINTAINING`.
struct CheckServerStatusReqMessage : RequestMessage<MsgType::MT_CHECK_SERVER_STATUS_REQ> {
    FIELDS_AFTER(BaseReqMessage, CheckServerStatusReqMessage)
};

struct UploadLogReqMessage : RequestMessage<MsgType::MT_UPLOAD_LOG_REQ> {
    // Channel and version are copied from the build when the message is created, so a sender only
    // has to add the log.
    std::string Channel = AppVersion::Channel;
    std::string Version = AppVersion::Version;
    std::string Log;

    FIELDS_AFTER(BaseReqMessage, UploadLogReqMessage, Channel, Version, Log)
};

struct CheckUpdateReqMessage : RequestMessage<MsgType::MT_CHECK_UPDATE_REQ> {
    std::string Channel = AppVersion::Channel;
    std::string Version = AppVersion::Version;

    FIELDS_AFTER(BaseReqMessage, CheckUpdateReqMessage, Channel, Version)
};

/// `URL` is the download page.
struct CheckUpdateResMessage : ReplyMessage<MsgType::MT_CHECK_UPDATE_RES> {
    // Starts as false, so a default reply doesn't call for an update.
    bool ShouldUpdate = false;
    std::string NewVersion;
    std::string URL;

    FIELDS_AFTER(BaseResMessage, CheckUpdateResMessage, ShouldUpdate, NewVersion, URL)
};

struct CheckBulletinReqMessage : RequestMessage<MsgType::MT_CHECK_BULLETIN_REQ> {
    int UserID = 0;
    int Type = 0;

    // Type is a plain int in the message, so this setter is the way to fill it from the enum
    // without a cast at the caller.
    void SetBulletinType(BulletinType type) { Type = int(type); }

    FIELDS_AFTER(BaseReqMessage, CheckBulletinReqMessage, UserID, Type)
};

struct CheckBulletinResMessage : ReplyMessage<MsgType::MT_CHECK_BULLETIN_RES> {
    std::vector<Bulletin> Bulletins;

    FIELDS_AFTER(BaseResMessage, CheckBulletinResMessage, Bulletins)
};

struct SendFeedbackReqMessage : RequestMessage<MsgType::MT_SEND_FEEDBACK_REQ> {
    std::string Email;
    std::string Content;

    FIELDS_AFTER(BaseReqMessage, SendFeedbackReqMessage, Email, Content)
};

struct GetServerListReqMessage : RequestMessage<MsgType::MT_GET_SERVERLIST_REQ> {
    FIELDS_AFTER(BaseReqMessage, GetServerListReqMessage)
};

// An element of the server list and not a message itself, hence FIELDS without a base.
struct ServerInfo {
    std::string Name;
    std::string IP;
    int Port = 0;

    FIELDS(ServerInfo, Name, IP, Port)
};

struct GetServerListResMessage : ReplyMessage<MsgType::MT_GET_SERVERLIST_RES> {
    std::vector<ServerInfo> ServerList;

    FIELDS_AFTER(BaseResMessage, GetServerListResMessage, ServerList)
};

/// The address of a game server.
struct IPPort {
    std::string IP;
    int Port = 0;
};

} // namespace game
