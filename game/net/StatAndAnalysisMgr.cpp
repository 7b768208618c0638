/*
 * Builds analytics events and passes them to the service in use. Init creates one event for each
 * name, and the report methods go through Send, which fills in the stored event and hands it on.
 * Init must therefore run before the first report, as an event with an unknown name is dropped.
 * The service and the events are function-local statics, created on first use.
 */
#include "game/net/StatAndAnalysisMgr.h"

#include "game/records/GameProgressData.h"

namespace game {
namespace {

using Values = std::vector<AnalyticsEvent::Value>;

std::shared_ptr<AnalyticsService>& Service() {
    static auto service = std::make_shared<AnalyticsService>();
    return service;
}

/// Returns the analytics events by name. Each is reused for every report of its kind.
std::map<std::string, AnalyticsEvent>& Events() {
    static std::map<std::string, AnalyticsEvent> events;
    return events;
}

// Fills in the event of that name and sends it. `values` go out by position and `more` by key.
void Send(const std::string& name, Values values, const std::map<std::string, AnalyticsEvent::Value>& more = {}) {
    const GameProgressData* savedGame = GameProgressData::Instance();
    const auto event = Events().find(name);
    // Without a saved game there is no account to name, so the report is dropped and not kept for
    // later.
    if (!savedGame || event == Events().end()) return;
    event->second.values = std::move(values);
    // The parameters aren't cleared between reports, so a key stays until it is overwritten. That
    // works because reports of one kind pass the same keys each time.
    auto& parameters = event->second.parameters;
    parameters["user_id"] = savedGame->UserID;
    parameters["role_idx"] = savedGame->CurrentRoleIdx;
    for (const auto& [key, value] : more) parameters[key] = value;
    Service()->Send(event->second);
}

} // namespace

void AnalyticsService::Use(std::shared_ptr<AnalyticsService> service) {
    // Null is replaced here, so Send can call the service without a check.
    Service() = service ? std::move(service) : std::make_shared<AnalyticsService>();
}

void StatAndAnalysisMgr::Init() {
    // A new kind of report needs its name in this list, or Send drops it.
    for (const char* name :
         {"screen_visit", "level_up", "level_complete", "level_start", "inc_max_floor", "ad_offer", "ad_start",
          "ad_complete", "ad_skip", "post_ad_action", "store_item_click", "iap_transaction"})
        Events()[name].name = name;
}

void StatAndAnalysisMgr::ScreenVisit(std::string_view screen, std::string_view parameter) {
    // The parameter is sent even if it is empty, which overwrites the one from the previous
    // screen.
    Send("screen_visit", {std::string(screen)}, {{"ui_param", std::string(parameter)}});
}
void StatAndAnalysisMgr::LevelUp(int level) {
    Send("level_up", {level});
}

void StatAndAnalysisMgr::LevelComplete(int floor, const std::string& scene) {
    Send("level_complete", {floor, scene});
}
void StatAndAnalysisMgr::LevelStart(int floor, const std::string& scene) {
    Send("level_start", {floor, scene});
}
void StatAndAnalysisMgr::IncMaxFloor(int maxFloor) {
    // The floor goes out as a named parameter, and the empty list clears the positional values.
    Send("inc_max_floor", {}, {{"max_floor", maxFloor}});
}

void StatAndAnalysisMgr::AdOffer(bool rewarded, const std::string& network, const std::string& placement) {
    Send("ad_offer", {rewarded, network, placement});
}
void StatAndAnalysisMgr::AdStart(bool rewarded, const std::string& network, const std::string& placement) {
    Send("ad_start", {rewarded, network, placement});
}
void StatAndAnalysisMgr::AdComplete(bool rewarded, const std::string& network, const std::string& placement) {
    Send("ad_complete", {rewarded, network, placement});
}
void StatAndAnalysisMgr::AdSkip(bool rewarded, const std::string& network, const std::string& placement) {
    Send("ad_skip", {rewarded, network, placement});
}
void StatAndAnalysisMgr::PostAdAction(bool rewarded, const std::string& network, const std::string& placement) {
    Send("post_ad_action", {rewarded, network, placement});
}

void StatAndAnalysisMgr::StoreItemClicked(const std::string& item, StoreType store) {
    // The store comes before the item, unlike in the arguments. The cast is needed as a scoped
    // enum doesn't convert by itself: Soft is sent as 0, Premium as 1.
    Send("store_item_click", {int(store), item});
}
void StatAndAnalysisMgr::IapTransaction(const std::string& context, int price, const std::string& product) {
    Send("iap_transaction", {context, price, product});
}

} // namespace game
