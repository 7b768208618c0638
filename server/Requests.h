#pragma once

#include "game/net/MessageProcessor.h"
#include "server/Store.h"

#include <functional>

// Dispatches each request to the handler of its type. Each subject adds its own handlers:
//
//     requests.On<UpdateNameReqMessage>([&](const UpdateNameReqMessage& request, Account& sender) { ... });
//
// A request that names a user is refused unless it comes from a device that has signed in as that user.
//
// A handler runs in one transaction, which is committed before the reply is sent. If the handler throws or answers
// with an error code, nothing that it did is kept.

namespace server {

/// A request that has come whole: a type, a bar and JSON, all in UTF-8.
struct WholeRequest {
    MsgType type;
    std::shared_ptr<const Json> json;
    /// Of the JSON's text.
    std::size_t length;

    /// Returns nothing for any other text.
    static std::optional<WholeRequest> Read(std::string_view text);
};

inline BaseResMessage Result(int errorCode, std::string errorMessage = "") {
    BaseResMessage result;
    result.ErrorCode = errorCode;
    result.ErrorMessage = std::move(errorMessage);
    return result;
}

class Requests {
public:
    explicit Requests(Store& store) : store_(store) {}

    /// For requests of signed-in players. One that names no user is meant for the last one to sign in on
    /// its device.
    template <class Request, class Handler> void On(Handler handler) {
        OnSignIn<Request>([this, handler](const Request& request) -> MessageWithType {
            std::optional<Account> sender = FindSender(UserOf(request), request.DeviceID);
            if (!sender) return Result(ERR_ACCOUNT_RELOGIN, "Sign in first");
            return handler(request, *sender);
        });
    }

    /// For requests that need no account.
    template <class Request, class Handler> void OnPublic(Handler handler) {
        OnSignIn<Request>([this, handler](const Request& request) -> MessageWithType {
            if constexpr (requires { request.UserID; })
                if (request.UserID > 0 && !FindSender(request.UserID, request.DeviceID))
                    return Result(ERR_ACCOUNT_RELOGIN, "Sign in first");
            return handler(request);
        });
    }

    /// For the requests that sign a player in: the sender is not checked.
    template <class Request, class Handler> void OnSignIn(Handler handler) {
        OnPassword<Request>([this, handler](const Request& request) {
            return InTransaction([&]() -> MessageWithType { return handler(request); });
        });
    }

    /// For the requests that hash a password, which is slow. The handler runs outside of any transaction, so that it
    /// holds nobody up, and calls InTransaction itself.
    template <class Request, class Handler> void OnPassword(Handler handler) {
        handlers_[NumberOf<Request>] = [handler](const Json& json) {
            const BlankRequests onlyWhatCame;
            Request request;
            TypeOf<Request>().read(&request, json);
            MessageWithType reply = handler(request);
            reply.message->MsgID = request.MsgID;
            return reply;
        };
    }

    MessageWithType InTransaction(const std::function<MessageWithType()>& answer);

    /// Safe to call from any thread.
    MessageWithType Answer(const WholeRequest& request) const;

private:
    using AnyHandler = std::function<MessageWithType(const Json& json)>;

    template <class Request> static int UserOf(const Request& request) {
        if constexpr (requires { request.UserID; })
            return request.UserID;
        else
            return 0;
    }

    std::optional<Account> FindSender(int userID, const std::string& deviceID) const;

    Store& store_;
    std::map<MsgType, AnyHandler> handlers_;
};

} // namespace server
