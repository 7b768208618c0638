#pragma once

#include "engine/base/EnumNames.h"

#include <array>
#include <bitset>
#include <filesystem>

// What a climb is asked to do, and what it has done so far.
//
// The game is killed several times during a climb. The record lies in memory that all of its processes share, so it
// holds plain values only.

namespace game::climb {

constexpr int kTopFloor = 10;

struct Options {
    /// Receives the pictures and the diary.
    std::filesystem::path folder;
    /// Picks the profession, the game's random numbers and the hand's slips.
    std::int64_t seed = 1;
    bool draws = true;
    bool shields = true;

    /// Returns the seed's remainder, from 0 to `count` - 1 also if the seed is negative.
    int SeedModulo(int count) const { return int((seed % count + count) % count); }
    /// The file that tells what the player did, and what the game printed.
    std::filesystem::path Diary() const { return folder / "diary.txt"; }
};

/// What every climb must have done by the top. A deed counts when its effect was seen, so a button that does nothing
/// can't go unnoticed.
enum class Deed { Eat, Wear, Buy, LevelUp, SpendTalent, Purify, ReturnToHall, Die, Restart };
ENUM_NAMES(Deed, Eat, Wear, Buy, LevelUp, SpendTalent, Purify, ReturnToHall, Die, Restart)
constexpr int kDeeds = int(Deed::Restart) + 1;

/// A stay on a floor, from the arrival to the departure.
struct Visit {
    int floor = 0;
    double seconds = 0;
    int deaths = 0;
    /// The player let itself be killed, so the visit says nothing about how hard the floor is.
    bool dozed = false;
    /// The share of the full HP that fights against monsters have cost. Medicine doesn't lower it.
    double hurt = 0;
    /// What the equipment added to HP and attack in the last fight, as a share.
    double gear = 0;
    /// At the departure.
    int coins = 0, level = 0;
};

/// A won fight.
struct Fight {
    /// The index of its visit.
    int visit = 0;
    /// How often the player struck until the opponent had no HP left.
    int hits = 0;
    bool againstHater = false;
};

template <class Entry, int capacity> class Entries {
public:
    /// Throws when the list is full, which a climb that makes progress never reaches.
    void Add(const Entry& entry) {
        entries_.at(count_) = entry;
        ++count_;
    }
    int Count() const { return count_; }
    Entry& Last() { return entries_.at(count_ - 1); }
    const Entry& operator[](int index) const { return entries_[index]; }
    const Entry* begin() const { return entries_.data(); }
    const Entry* end() const { return entries_.data() + count_; }

private:
    std::array<Entry, capacity> entries_;
    int count_ = 0;
};

/// The real time that frames took.
struct FrameTimes {
    static constexpr double kQuickMilliseconds = 1, kLongestMilliseconds = 22;

    long frames = 0;
    /// The frames that write a file: a saved game, a setting or a token.
    long saving = 0;
    /// Of the other frames.
    long notQuick = 0;
    /// Of the frames that no fade or loading hides.
    double longest = 0;
};

struct Record {
    /// Game time over all starts of the game.
    double seconds = 0;
    int starts = 0;
    bool reachedTop = false;
    /// True from just before a planned kill to the next start.
    bool killedOnPurpose = false;

    Entries<Visit, 1000> visits;
    Entries<Fight, 5000> fights;
    std::bitset<kDeeds> deeds;
    FrameTimes frameTimes;

    int pictures = 0;
    /// By floor, for the floor itself and for its boss.
    std::bitset<kTopFloor + 1> floorPictured, bossPictured;
    /// The design IDs of the random events that have killed the player, who avoids them from then on.
    Entries<int, 100> deadlyEvents;

    void Add(Deed deed) { deeds.set(int(deed)); }
};

} // namespace game::climb
