#pragma once

// The player's settings on this device, and the daily counters of the stores. The first read of a missing key stores
// its default.

namespace game {

struct PlayerSet {
    static bool GetBGMStatus();
    static void SetBGMStatus(bool on);
    static bool GetSFXStatus();
    static void SetSFXStatus(bool on);
    static float GetBGMVolume();
    static void SetBGMVolume(float volume);
    static float GetSFXVolume();
    static void SetSFXVolume(float volume);
    /// Whether other players' last words float over the floor.
    static bool GetBarragePanel();
    static void SetBarragePanel(bool on);

    /// Returns true at the first call of each day. A clock that is set back by one day renews nothing (see IsNewDay).
    static bool GetIsNewDay();

    // The counts left today: wheel spins for coins, wheel spins for adverts, adverts.

    static int GetLuckyWheelCoinNum();
    static void SetLuckyWheelCoinNum(int count);
    static int GetLuckyWheelAdsNum();
    static void SetLuckyWheelAdsNum(int count);
    static int GetWatchAdsCount();
    static void SetWatchAdsCount(int count);
};

} // namespace game
