/*
 * Gives typed access to the engine's Preferences, with one key for each value. The getters go
 * through Count, Switch or Volume, and the setters write straight to the store. Nothing is cached
 * here. GetIsNewDay only keeps its date; refilling the daily counters is left to the caller.
 */
#include "game/core/save/PlayerSet.h"

#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "game/records/Utils.h"

namespace game {

using engine::Preferences;

// `fresh` applies only while the key is missing. A stored 0 stays 0, so a counter that is used up
// isn't refilled by reading it.
static int Count(const char* key, int fresh) {
    if (!Preferences::Has(key)) Preferences::SetInt(key, fresh);
    return Preferences::GetInt(key, fresh);
}

// Stored as a whole number, where 0 is off and anything else is on; a missing key means on.
static bool Switch(const char* key) {
    return Count(key, 1) != 0;
}

static float Volume(const char* key) {
    if (!Preferences::Has(key)) Preferences::SetFloat(key, 1);
    return Preferences::GetFloat(key, 1);
}

bool PlayerSet::GetBGMStatus() {
    return Switch("BGMToggle");
}
void PlayerSet::SetBGMStatus(bool on) {
    Preferences::SetInt("BGMToggle", on);
}
bool PlayerSet::GetSFXStatus() {
    return Switch("SFXToggle");
}
void PlayerSet::SetSFXStatus(bool on) {
    Preferences::SetInt("SFXToggle", on);
}
float PlayerSet::GetBGMVolume() {
    return Volume("BGMVolume");
}
void PlayerSet::SetBGMVolume(float volume) {
    Preferences::SetFloat("BGMVolume", volume);
}
float PlayerSet::GetSFXVolume() {
    return Volume("SFXVolume");
}
void PlayerSet::SetSFXVolume(float volume) {
    Preferences::SetFloat("SFXVolume", volume);
}
bool PlayerSet::GetBarragePanel() {
    return Switch("Barrage");
}
void PlayerSet::SetBarragePanel(bool on) {
    Preferences::SetInt("Barrage", on);
}

/// Reads a date such as "2024-3-9". A broken text lies before every real date.
static int ParseDay(std::string_view text) {
    std::vector<int> numbers;
    for (const std::string& part : engine::Split(text, '-'))
        numbers.push_back(engine::ParseNumber<int>(part).value_or(0));
    // Anything but three parts, such as "2024-3", gives day 0.
    return numbers.size() == 3 ? DayNumber({numbers[0], numbers[1], numbers[2]}) : 0;
}

bool PlayerSet::GetIsNewDay() {
    const engine::DateTime now = engine::Clock::LocalTime();
    // Asking has a side effect: a true answer stores today's date, so the caller must renew the
    // counters on that answer. The date is written in the form that ParseDay reads.
    if (!IsNewDay(ParseDay(Preferences::GetText("DayTime")), DayNumber(now))) return false;
    Preferences::SetText("DayTime", engine::Format("{0}-{1}-{2}", now.year, now.month, now.day));
    return true;
}

// A changed default reaches only devices that haven't stored the key yet, here as in the other
// counters.
int PlayerSet::GetLuckyWheelCoinNum() {
    return Count("LWCN", 5);
}
void PlayerSet::SetLuckyWheelCoinNum(int count) {
    Preferences::SetInt("LWCN", count);
}
int PlayerSet::GetLuckyWheelAdsNum() {
    return Count("LWAN", 5);
}
void PlayerSet::SetLuckyWheelAdsNum(int count) {
    Preferences::SetInt("LWAN", count);
}
int PlayerSet::GetWatchAdsCount() {
    return Count("WAds", 15);
}
void PlayerSet::SetWatchAdsCount(int count) {
    Preferences::SetInt("WAds", count);
}

} // namespace game
