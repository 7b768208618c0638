#include "game/designdata/GlobalGameData.h"

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"
#include "game/designdata/CBinaryDesignDataReader.h"

#include <filesystem>
#include <fstream>
#include <set>

namespace game {
namespace {

/// Where the content build puts the table files, below the package.
constexpr std::string_view kFolder = "common/xls-bytes";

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

Routine GlobalGameData::Init(std::function<void()> callback) {
    if (isInited_) co_return;
    problem_.clear();
    co_await NextFrame();
    LoadFiles();
    co_await EndOfFrame();
    if (!problem_.empty()) co_return;
    if (callback) callback();
    isInited_ = true;
}

void GlobalGameData::LoadFiles() {
    const std::filesystem::path folder = Resources::Package() / kFolder;
    std::set<std::filesystem::path> files;
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(folder, missing)) files.insert(entry.path());
    if (files.empty()) return Stop("There are no design tables in " + folder.string());

    for (const std::filesystem::path& file : files) {
        std::ifstream stream(file, std::ios::binary);
        const std::string bytes(std::istreambuf_iterator<char>(stream), {});
        if (!LoadXlsBytesData(file.filename().string(), bytes)) return;
    }

    const std::vector<std::string_view> missingSheets = CBinaryDesignDataReader::Inst().MissingSheets();
    if (!missingSheets.empty()) Stop("No design table holds " + Joined(missingSheets));
}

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
