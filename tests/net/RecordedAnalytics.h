#pragma once

#include "game/net/StatAndAnalysisMgr.h"

namespace game {

/// For tests: while one exists, it records the game's analytics events.
class RecordedAnalytics {
public:
    RecordedAnalytics() { AnalyticsService::Use(service_); }
    ~RecordedAnalytics() { AnalyticsService::Use(nullptr); }
    RecordedAnalytics(const RecordedAnalytics&) = delete;
    RecordedAnalytics& operator=(const RecordedAnalytics&) = delete;

    const std::vector<AnalyticsEvent>& Events() const { return service_->events; }

private:
    struct Recorder final : AnalyticsService {
        void Send(const AnalyticsEvent& event) override { events.push_back(event); }

        std::vector<AnalyticsEvent> events;
    };

    std::shared_ptr<Recorder> service_ = std::make_shared<Recorder>();
};

} // namespace game
