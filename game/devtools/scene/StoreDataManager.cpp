/*
 * Keeps the store's catalogue in step with the server and caches it on disk. UpdateStoreData
 * leads: it asks for the server's version, loads the cached copy, and downloads only if the
 * versions differ or no catalogue is held. Version and storeData belong together, so a failed
 * download leaves the old pair in place.
 */
#include "game/devtools/scene/StoreDataManager.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/net/NetSettings.h"
#include "game/net/ServerReply.h"
#include "game/net/WWWMgr.h"
#include "game/net/scene/WebImageManager.h"

#include <algorithm>

namespace game {

// The result is false for every outcome, so that callers can log and fail in one statement.
static bool WarnOfFailure(std::string_view operation, const ReplyStatus& reply) {
    if (reply.Outcome() == ReplyOutcome::TransportError) Log::Warning("{0} Failed! {1}", operation, WWWMgr::ErrMsg());
    if (reply.Outcome() == ReplyOutcome::Refused) Log::Warning("{0} Failed! Database error!", operation);
    return false;
}

/// Two servers can have different catalogues with the same version.
static std::string CacheFile() {
    return NetSettings::Current().ServerFile(StoreDataManager::storeDataPath);
}

StoreDataManager& StoreDataManager::Instance() {
    static StoreDataManager instance;
    return instance;
}

bool StoreDataManager::UpdateStoreData(bool& versionUpdated) {
    versionUpdated = false;
    int serverVersion = kNoVersion;
    if (!GetStoreVersion(serverVersion)) return false;
    // If the file can't be used, Version and storeData keep what they held in memory.
    if (!ReadStoreDataAndVersionFromFile()) Files::Delete(CacheFile());
    if (serverVersion == Version) return storeData || GetStoreData(true);

    WebImageManager::Instance().DeleteAllWebImages();
    // GetStoreData requests the number in Version, so the new one goes in first. With 5 held and 6
    // on the server, a failed download puts 5 back, which still matches storeData.
    const int oldVersion = std::exchange(Version, serverVersion);
    versionUpdated = GetStoreData(true);
    if (!versionUpdated) Version = oldVersion;
    return versionUpdated;
}

bool StoreDataManager::GetStoreVersion(int& version) {
    const auto reply = AskServer<GetStoreVersionResMessage>(GetStoreVersionReqMessage());
    if (!reply) return WarnOfFailure("GetStoreVersion", reply);
    version = reply->Version;
    return true;
}

bool StoreDataManager::GetStoreData(bool writeDataToFile) {
    if (Version == kNoVersion) return false;
    GetStoreDataReqMessage request;
    request.Version = Version;
    const auto reply = AskServer<GetStoreDataResMessage>(request);
    // This drops the kept message but leaves storeData as it was.
    if (reply.Outcome() == ReplyOutcome::Unexpected) getStoreDataResMessage = nullptr;
    if (!reply) return WarnOfFailure("GetStoreData", reply);
    try {
        storeData = reply->ToStoreData();
    } catch (const JsonError& error) {
        Log::Warning("GetStoreData Failed! {0}", std::string_view(error.what()));
        return false;
    }
    getStoreDataResMessage = reply.Share();
    if (writeDataToFile && !WriteStoreDataAndVersionToFile()) Log::Warning("The store's catalogue can't be cached");
    return true;
}

std::vector<std::string> StoreDataManager::GetStoreDataImageURLs() const {
    std::vector<std::string> addresses;
    if (!storeData) return addresses;
    for (const TabInfoDeserialized& tab : storeData->TabsInfo)
        for (const auto& record : tab.Info)
            if (record && !record->Icon.empty() && std::ranges::count(addresses, record->Icon) == 0)
                addresses.push_back(record->Icon);
    return addresses;
}

bool StoreDataManager::ReadStoreDataAndVersionFromFile() {
    const std::string content = Files::Read(CacheFile()).value_or("");
    // The first bar splits the text: "12|{...}" gives version 12 and the JSON, which may hold
    // further bars. A missing file reads as empty, has no bar and so fails.
    const std::size_t bar = content.find('|');
    const auto version = bar == content.npos ? std::nullopt : ParseNumber<int>(content.substr(0, bar));
    if (!version) return false;
    // Parsing into a local leaves the members untouched if the JSON is broken.
    StoreData catalogue;
    try {
        FromJson(content.substr(bar + 1), catalogue);
    } catch (const JsonError&) {
        return false;
    }
    Version = *version;
    storeData = std::move(catalogue);
    return true;
}

// Needs storeData to be set; GetStoreData fills it before the call.
bool StoreDataManager::WriteStoreDataAndVersionToFile() const {
    return Files::Write(CacheFile(), Format("{0}|{1}", Version, ToJson(*storeData)));
}

} // namespace game
