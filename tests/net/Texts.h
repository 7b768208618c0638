#pragma once

#include "engine/resources/Resources.h"
#include "game/designdata/Localization.h"

#include <filesystem>

namespace game {

/// For tests: loads the texts of the package beside the test program, in English.
inline void LoadTexts() {
    Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package");
    LocalizationMgr::Load();
    LocalizationMgr::SetCurrentLanguage(Language::English);
}

} // namespace game
