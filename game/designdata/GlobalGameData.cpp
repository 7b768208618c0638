/*
 * Finds the bundle of design tables, passes each file to CBinaryDesignDataReader, and then checks
 * that no sheet is missing. Init does this as a routine and LoadFiles in one call, and both share
 * Open. Failures that prevent a start go through Stop, which logs them and keeps the text for
 * Problem.
 */
#include "game/designdata/GlobalGameData.h"

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"
#include "game/designdata/CBinaryDesignDataReader.h"
#include "game/designdata/ResourceManager.h"

namespace game {
namespace {

std::string TableBundle() {
    return ResourceManager::_makeBundlePath(ResourceManager::COMMON_BUNDLE_PATH, "xls-bytes");
}

std::string Joined(const std::vector<std::string_view>& names) {
    std::string text;
    for (const std::string_view name : names) text.append(text.empty() ? "" : ", ").append(name);
    return text;
}

} // namespace

GlobalGameData& GlobalGameData::Instance() {
    static GlobalGameData data;
    return data;
}

// A failed run leaves isInited_ false, so Init can be run again, and it clears the old problem
// first. The callback runs before isInited_ is set, so CheckIsInited still returns false inside
// it.
Routine GlobalGameData::Init(std::function<void()> callback) {
    if (isInited_) co_return;
    problem_.clear();
    if (!FindTableBundle()) co_return;
    co_await ResourceManager::_loadBundleAllAssets<BundleFile>(TableBundle(), [this](Files files) { Open(files); });
    co_await EndOfFrame();
    if (!problem_.empty()) co_return;
    if (callback) callback();
    isInited_ = true;
}

// Leaves isInited_ as it is, so callers have to look at Problem for the result.
void GlobalGameData::LoadFiles() {
    if (FindTableBundle()) Open(Bundle(TableBundle()).LoadAllAssets<BundleFile>());
}

/// The loader would only log a missing bundle, but the player has to be told why the game doesn't start.
bool GlobalGameData::FindTableBundle() {
    if (Bundle(TableBundle()).Exists()) return true;
    Stop("There are no design tables in " + (Resources::Package() / "common/xls-bytes").string());
    return false;
}

// Returns at the first broken file. Going on to the check for missing sheets could replace that
// file's problem with a less useful one.
void GlobalGameData::Open(const Files& files) {
    for (const auto& file : files)
        if (!LoadXlsBytesData(file->path, file->bytes)) return;

    const std::vector<std::string_view> missingSheets = CBinaryDesignDataReader::Inst().MissingSheets();
    if (!missingSheets.empty()) Stop("No design table holds " + Joined(missingSheets));
}

// A rejected file doesn't stop loading, since its sheets may stand in another file. If they don't,
// Open finds them missing at the end.
bool GlobalGameData::LoadXlsBytesData(std::string_view name, std::string_view bytes) {
    const OpenResult result = CBinaryDesignDataReader::Inst().Open(bytes);
    if (result.outcome == OpenResult::Rejected)
        Log::Error("The design table {0} was skipped: {1}", name, result.problem);
    if (result.outcome == OpenResult::Broken)
        Stop(Format("The design table {0} can't be read: {1}", name, result.problem));
    return result.outcome != OpenResult::Broken;
}

void GlobalGameData::Stop(std::string problem) {
    Log::Error("{0}", problem);
    problem_ = std::move(problem);
}

} // namespace game
