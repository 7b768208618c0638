#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Sends analytics events: which screens players see, how far they get, what they buy. Every event names the account and
// the role in play; before the login nothing is sent.

namespace game {

struct AnalyticsEvent {
    using Value = std::variant<bool, int, std::string>;

    /// One of the service's standard events, or "inc_max_floor".
    std::string name;
    /// The event's parameters, in the service's order.
    std::vector<Value> values;
    std::map<std::string, Value> parameters;
};

/// The interface of an analytics service. The game ships without one, so its events are dropped.
class AnalyticsService {
public:
    virtual ~AnalyticsService() = default;
    virtual void Send(const AnalyticsEvent&) {}

    /// Passing null restores the service that does nothing.
    static void Use(std::shared_ptr<AnalyticsService> service);
};

class StatAndAnalysisMgr {
public:
    /// Called once, when the game starts.
    static void Init();

    static void ScreenVisit(std::string_view screen, std::string_view parameter = "");
    static void LevelUp(int level);

    // Floors.

    static void LevelComplete(int floor, const std::string& scene);
    static void LevelStart(int floor, const std::string& scene);
    static void IncMaxFloor(int maxFloor);

    // Adverts. The network is the one that shows them, the placement the place in the game that asked.

    static void AdOffer(bool rewarded, const std::string& network, const std::string& placement);
    static void AdStart(bool rewarded, const std::string& network, const std::string& placement);
    static void AdComplete(bool rewarded, const std::string& network, const std::string& placement);
    static void AdSkip(bool rewarded, const std::string& network, const std::string& placement);
    static void PostAdAction(bool rewarded, const std::string& network, const std::string& placement);

    // Stores.

    enum class StoreType : int { Soft, Premium };

    static void StoreItemClicked(const std::string& item, StoreType store);
    static void IapTransaction(const std::string& context, int price, const std::string& product);
};

} // namespace game
