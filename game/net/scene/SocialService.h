#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

// Signing in with another platform's account, and sharing pictures there. The service itself belongs to
// the phone that the game runs on; this base class stands in where there is none. It cancels every sign-in.
// A share succeeds by leaving the picture where it is, and the player is told that it went nowhere else.

namespace game {

enum class ResponseState : int { Begin, Success, Fail, Cancel, BeginUPLoad };

struct SocialResult {
    ResponseState state = ResponseState::Cancel;
    /// One of the platform numbers below.
    int platform = 0;
    /// The platform's result: "id" or "unionid" of a user, "msg" and "stack" of a failure.
    std::map<std::string, std::string> table;
};

struct ShareContent {
    std::string title;
    std::string imagePath;
};

class SocialService {
public:
    static constexpr int kFacebook = 10;
    static constexpr int kWeChat = 22;
    static constexpr int kWeChatMoments = 23;

    using Handler = std::function<void(const SocialResult&)>;

    virtual ~SocialService() = default;

    /// Returns whether players can sign in with it.
    virtual bool IsAvailable() const { return false; }
    virtual void Authorize(int platform, Handler handler) { handler({.platform = platform}); }
    virtual void CancelAuthorize(int) {}
    virtual void GetUserInfo(int platform, Handler handler) { handler({.platform = platform}); }
    virtual void Share(int platform, const ShareContent& content, Handler handler);
    /// Returns the token of the last authorisation, which the server checks with the platform.
    virtual std::string AccessToken(int) const { return ""; }

    static SocialService& Current();
    /// Passing null restores this stand-in.
    static void Use(std::shared_ptr<SocialService> service);
};

} // namespace game
