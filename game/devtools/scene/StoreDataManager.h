#pragma once

#include "game/net/StoreMessages.h"

// The catalogue of the test store. It is cached in the file "StoreData" as its version, a bar and its JSON, and is
// fetched again only when the server has another version:
//
//     12|{"Tabs":[...],"TabsInfo":[...]}

namespace game {

class StoreDataManager {
public:
    static constexpr int kNoVersion = -1;
    static constexpr const char* storeDataPath = "StoreData";

    static StoreDataManager& Instance();

    /// The version of `storeData`.
    int Version = kNoVersion;
    std::optional<StoreData> storeData;
    /// The last reply that held a catalogue.
    std::shared_ptr<GetStoreDataResMessage> getStoreDataResMessage;

    /// Brings the catalogue up to the server's version. A new version deletes all cached web pictures, even if it
    /// then can't be fetched. Failures are logged as warnings.
    bool UpdateStoreData(bool& versionUpdated);
    bool GetStoreVersion(int& version);
    /// Fetches the catalogue of `Version`.
    bool GetStoreData(bool writeDataToFile);
    /// Returns the address of each record's picture once, in the catalogue's order.
    std::vector<std::string> GetStoreDataImageURLs() const;

private:
    /// Changes nothing if the file is missing or broken.
    bool ReadStoreDataAndVersionFromFile();
    bool WriteStoreDataAndVersionToFile() const;
};

} // namespace game
