/*
 * Carries a description of the player's possessions across a kill, as text in a note file. Before
 * the kill it is built from the save file or from the game in play. After the next sign-in,
 * RequireWhatWasSaved builds it again from the game in play and compares the two line by line.
 * Each note must be checked before another is written.
 */
#include "tests/climb/Restart.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "game/core/save/SaveFile.h"
#include "game/core/scene/GlobalInstance.h"
#include "tests/climb/Climber.h"

namespace game::climb {
namespace {

constexpr const char* kNoteFile = "SavedBeforeKill";

/// Returns one line for each thing that must last. HP are left out, because an interrupted fight lowers them, and so is
/// all that an interrupted tutorial sets up again.
std::string Possessions(GameProgressData& savedGame, int level, int exp) {
    // The caller must make sure that there is a current role.
    const RoleData& role = *savedGame.CurrentRole();
    std::string lines = Format("coins {0}, diamonds {1}, hater coins {2}\nlevel {3}, exp {4}\n", savedGame.CoinNum,
                               savedGame.DiamondNum, savedGame.HaterCoinNum, level, exp);
    // During training only the coins, the level and this marker are compared.
    if (role.curFloor < 0) return lines + "in training";
    lines += Format("floor {0} of {1}\n", role.curFloor, role.maxFloor);
    lines += "bag " + ToJson(*savedGame.CurrentBag()) + "\n";
    lines += "story bag " + ToJson(savedGame.StoryBagItems) + "\n";
    lines += "storage " + ToJson(savedGame.StorageItems) + "\n";
    lines += "talents " + ToJson(*savedGame.FindTalents(savedGame.CurrentRoleIdx)) + "\n";
    return lines + Format("{0} monsters, {1} boxes", savedGame.MonsterDatas.size(), savedGame.BoxDatas.size());
}

// In play, level and exp come from Strength(), not from the role as they do for the save file.
// That is why Possessions takes them as arguments.
std::string PossessionsInPlay() {
    return Possessions(SavedGame(), Strength().level, Strength().curExp);
}

bool HasLivingRole(GameProgressData& savedGame) {
    return savedGame.CurrentRole() && savedGame.CurrentRole()->isAlive;
}

void Remember(const std::string& possessions) {
    // A note that is still there would be overwritten unchecked.
    Require(!Files::Read(kNoteFile), "the last restart has never been checked");
    Files::Write(kNoteFile, possessions);
}

} // namespace

void RememberWhatIsOnDisk() {
    const auto file = LoadRegisterOrLoginResMessageFromUserSaveFile(SavedGame().UserID);
    Require(file != nullptr, "a role is in play, and there is no save file");
    const auto saved = ReadSavedGame(*file);
    // Without a living role no note is written, and the next check returns false.
    if (!HasLivingRole(*saved)) return;
    Remember(Possessions(*saved, saved->CurrentRole()->curLevel, saved->CurrentRole()->curExp));
}

void PutAwayAndRememberWhatIsInPlay() {
    // World::LoseFocus would run the rest of a frame after the save, in which the player may still gain something.
    GlobalInstance::Instance()->OnFocusLost();
    if (HasLivingRole(SavedGame())) Remember(PossessionsInPlay());
}

bool RequireWhatWasSaved() {
    const auto noted = Files::Read(kNoteFile);
    if (!noted) return false;
    Require(IsOnFloor(), "the restart doesn't lead back to the role that was in play");
    // Deleted before the comparison, so the note is gone even if that fails.
    Files::Delete(kNoteFile);
    const std::vector<std::string> before = Split(*noted, '\n'), after = Split(PossessionsInPlay(), '\n');
    // Finds the first line that differs, so the failure names that line rather than the whole
    // text.
    const auto [was, is] = std::ranges::mismatch(before, after);
    if (was != before.end()) Require(false, Format("the restart has turned \"{0}\" into \"{1}\"", *was, *is));
    return true;
}

} // namespace game::climb
