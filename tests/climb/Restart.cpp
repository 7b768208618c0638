#include "tests/climb/Restart.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "game/core/save/SaveFile.h"
#include "tests/climb/Climber.h"

namespace game::climb {
namespace {

constexpr const char* kNoteFile = "SavedBeforeKill";

/// One line for each thing that must last. HP are left out, because an interrupted fight lowers them, and so is all
/// that an interrupted tutorial sets up again.
std::string Possessions(GameProgressData& savedGame) {
    const RoleData& role = *savedGame.CurrentRole();
    std::string lines = Format("coins {0}, diamonds {1}, hater coins {2}\nlevel {3}, exp {4}\n", savedGame.CoinNum,
                               savedGame.DiamondNum, savedGame.HaterCoinNum, role.curLevel, role.curExp);
    if (role.curFloor < 0) return lines;
    lines += Format("floor {0} of {1}\n", role.curFloor, role.maxFloor);
    lines += "bag " + ToJson(*savedGame.CurrentBag()) + "\n";
    lines += "story bag " + ToJson(savedGame.StoryBagItems) + "\n";
    lines += "storage " + ToJson(savedGame.StorageItems) + "\n";
    lines += "talents " + ToJson(*savedGame.FindTalents(savedGame.CurrentRoleIdx)) + "\n";
    return lines + Format("{0} monsters, {1} boxes", savedGame.MonsterDatas.size(), savedGame.BoxDatas.size());
}

} // namespace

void RememberWhatIsSaved() {
    const auto file = LoadRegisterOrLoginResMessageFromUserSaveFile(SavedGame().UserID);
    Require(file != nullptr, "a role is in play, and there is no save file");
    const auto saved = ReadSavedGame(*file);
    if (saved->CurrentRole() && saved->CurrentRole()->isAlive) Files::Write(kNoteFile, Possessions(*saved));
}

bool RequireWhatWasSaved() {
    const auto noted = Files::Read(kNoteFile);
    if (!noted) return false;
    Require(IsOnFloor(), "the restart doesn't lead back to the role that was in play");
    Files::Delete(kNoteFile);
    const std::vector<std::string> before = Split(*noted, '\n'), after = Split(Possessions(SavedGame()), '\n');
    for (std::size_t i = 0; i < std::min(before.size(), after.size()); ++i)
        Require(before[i] == after[i], "the restart has turned \"" + before[i] + "\" into \"" + after[i] + "\"");
    return true;
}

} // namespace game::climb
