#pragma once

#include <functional>
#include <memory>
#include <string>

// The platform's service for video ads. Without a platform, the stand-in of screens/StandInServices.h answers.

namespace game {

enum class ShowResult : int { Failed, Skipped, Finished };

struct ShowOptions {
    std::string playerTag;
    /// Called once, on the main thread.
    std::function<void(ShowResult)> resultCallback;
};

class AdService {
public:
    virtual ~AdService() = default;
    /// Returns the name under which analytics knows the service.
    virtual std::string Network() const = 0;
    virtual bool IsSupported() const = 0;
    virtual void Initialize(const std::string& gameID, bool testMode) = 0;
    virtual bool IsInitialized() const = 0;
    virtual bool IsReady(const std::string& placement) const = 0;
    virtual void Show(const std::string& placement, ShowOptions options) = 0;

    static AdService& Current();
    /// Passing null restores the stand-in.
    static void Use(std::shared_ptr<AdService> service);
};

} // namespace game
