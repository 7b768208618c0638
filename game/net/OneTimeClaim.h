#pragma once

#include "game/net/Message.h"

#include <functional>

namespace game {

/// The claim of a gift that the server grants only once. If the server grants it and the reply gets lost, every
/// repetition is refused. After an attempt without an answer, the server's own record therefore decides.
class OneTimeClaim {
public:
    /// Returns true if the caller is to credit the gift; otherwise shows a tip. `isTakenOnServer` looks the gift up,
    /// and returns false if it can't.
    [[nodiscard]] bool Send(const MessageWithType& request, const std::function<bool()>& isTakenOnServer);
    /// Returns whether the gift may have been taken without being credited.
    bool IsUnanswered() const { return isUnanswered_; }

private:
    bool isUnanswered_ = false;
};

} // namespace game
