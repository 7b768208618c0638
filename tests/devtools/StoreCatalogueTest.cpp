/*
 * Runs StoreDataManager against a scripted server and a StoreData file, and checks what is left in
 * memory and on disk. The table covers UpdateStoreData: a cached file with the server's version is
 * kept, while another version or broken JSON leads to a new fetch. The other tests check that a
 * cache belongs to one server and that picture names come without repeats.
 */
#include "game/devtools/scene/StoreDataManager.h"
#include "game/net/scene/WebImageManager.h"
#include "tests/base/TestFolder.h"
#include "tests/net/TestServer.h"

#include <gmock/gmock.h>

namespace game {
namespace {

GetStoreDataResMessage CatalogueOf(std::vector<std::string> records) {
    GetStoreDataResMessage reply;
    reply.TabsInfo = {{"Packs", std::move(records)}};
    return reply;
}

// Builds the text of a StoreData file, version and JSON with a bar between, such as 7|{...}, so
// that the cases can compare whole files.
std::string CacheFile(int version, const GetStoreDataResMessage& catalogue) {
    return Format("{0}|{1}", version, ToJson(catalogue.ToStoreData()));
}

TEST(StoreCatalogue, FollowsTheServersVersion) {
    const auto cached = CatalogueOf({R"({"Type":"Diamond","ID":"pack1","Num":60,"Price":0.99})"});
    const auto fresh = CatalogueOf({R"({"Type":"Coin","Num":500,"Price":7})", R"({"Type":"diamond"})"});
    const std::string file7 = CacheFile(7, cached), fresh7 = CacheFile(7, fresh), fresh8 = CacheFile(8, fresh);
    const BaseResMessage refusal;
    const struct {
        const char* what;
        std::optional<std::string> file;
        std::optional<int> serverVersion;
        MessageWithType catalogueReply;
        bool succeeds, versionUpdated, keepsPictures;
        int version;
        // Empty where no file may be left: one without a bar or a number is gone even if the fetch
        // then fails.
        std::optional<std::string> fileAfter;
    } cases[] = {
        {"first fetch", {}, 7, fresh, true, true, false, 7, fresh7},
        {"same version", file7, 7, fresh, true, false, true, 7, file7},
        {"new version", file7, 8, fresh, true, true, false, 8, fresh8},
        {"new version refused", file7, 8, refusal, false, false, false, 7, file7},
        {"record that is no object", file7, 8, CatalogueOf({"5"}), false, false, false, 7, file7},
        {"version refused", "broken", {}, fresh, false, false, true, -1, "broken"},
        {"file without a bar", "7", 7, refusal, false, false, false, -1, {}},
        {"file without a number", "x|{}", 7, refusal, false, false, false, -1, {}},
        {"file with broken JSON", "7|{", 7, fresh, true, true, false, 7, fresh7},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const TestFolder folder;
        TestServer server;
        GetStoreVersionResMessage version;
        version.Version = c.serverVersion.value_or(0);
        server.Answer(MsgType::MT_GET_STORE_VERSION_REQ,
                      c.serverVersion ? MessageWithType(version) : MessageWithType(refusal));
        server.Answer(MsgType::MT_GET_STORE_DATA_REQ, c.catalogueReply);
        const std::string picture = WebImageManager::GetWebImageLocalPath("http://example.org/pack.png");
        // This old picture goes once the server names a new version, even if the catalogue is then
        // refused and the old file stays.
        Files::Write(picture, "old");
        if (c.file) Files::Write("StoreData", *c.file);

        StoreDataManager manager;
        // Starts as the opposite of the expected value, so the check below fails if
        // UpdateStoreData leaves it unset.
        bool versionUpdated = !c.versionUpdated;
        EXPECT_EQ(manager.UpdateStoreData(versionUpdated), c.succeeds);
        EXPECT_EQ(versionUpdated, c.versionUpdated);
        EXPECT_EQ(manager.Version, c.version);
        EXPECT_EQ(Files::Read("StoreData"), c.fileAfter);
        EXPECT_EQ(Files::Exists(picture), c.keepsPictures);
        // The catalogue in memory equals the file, so cached records keep their price, ID and count.
        if (manager.storeData) EXPECT_EQ(Format("{0}|{1}", manager.Version, ToJson(*manager.storeData)), c.fileAfter);
    }
    // The loop compares conversions with each other and would miss a field that ToStoreData drops
    // everywhere, so ID and price are looked for in the text itself.
    EXPECT_THAT(file7, testing::HasSubstr(R"("ID":"pack1","Price":0.99)"));
}

TEST(StoreCatalogue, IsNeverAnotherServers) {
    const TestFolder folder;
    TestServer server;
    // Both rounds get this same version, so a cache shared between the servers would look current
    // in the second and give Packs instead of Coins.
    server.Answer(MsgType::MT_GET_STORE_VERSION_REQ, GetStoreVersionResMessage());
    bool versionUpdated = false;
    for (const char* name : {"Packs", "Coins"}) {
        GetStoreDataResMessage catalogue;
        catalogue.TabsInfo = {{name, {}}};
        server.Answer(MsgType::MT_GET_STORE_DATA_REQ, catalogue);
        NetSettings settings = NetSettings::Current();
        settings.serverFolder = Format("{0}/", name);
        NetSettings::Use(settings);
        StoreDataManager manager;
        ASSERT_TRUE(manager.UpdateStoreData(versionUpdated));
        EXPECT_EQ(manager.storeData->TabsInfo.front().TabName, name);
    }
}

TEST(StoreCatalogue, ListsEachPictureOnce) {
    StoreDataManager manager;
    // The record without a Type adds no picture, and the second b is dropped; the rest keep the
    // order in which they first appear.
    manager.storeData = CatalogueOf({R"({"Type":"Coin","Icon":"b"})", R"({"Icon":"c"})", R"({"Type":"Coin"})",
                                     R"({"Type":"Diamond","Icon":"a"})", R"({"Type":"Diamond","Icon":"b"})"})
                            .ToStoreData();
    EXPECT_THAT(manager.GetStoreDataImageURLs(), testing::ElementsAre("b", "a"));
}

} // namespace
} // namespace game
