/*
 * Runs the loading routines of ResourceManager on a component in a small world and compares what
 * arrives. Put creates a bundle as a folder of files, LoadAll and LoadOne start a routine, and
 * assets and log messages end up in one list in the order they came. Now takes that list without
 * playing a frame, and NextFrame plays one first, which tells an immediate result from a delayed
 * one.
 */
#include "game/designdata/ResourceManager.h"

#include "engine/resources/TextResource.h"
#include "tests/base/TestFolder.h"
#include "tests/scene/Witness.h"

#include <fstream>

namespace game {
namespace {

using testing::HasSubstr;

class ResourceManagerTest : public testing::Test {
protected:
    ResourceManagerTest() {
        Resources::Open(package.Path());
        // The cache outlives a fixture, so bundles kept by an earlier test would be found here.
        ResourceCache::Inst().ClearCache();
        listener = Log::Feed().Add([this](const LogMessage& message) { came.push_back(message.text); });
    }
    // The listener writes to this fixture, so it must not outlive it.
    ~ResourceManagerTest() override { Log::Feed().Remove(listener); }

    /// Creates files whose content is their own name.
    void Put(const std::string& folder, const std::vector<std::string>& files) {
        std::filesystem::create_directories(package.Path() / folder);
        for (const std::string& file : files) std::ofstream(package.Path() / folder / file) << file;
    }

    void Start(Routine routine) { owner.StartRoutine(std::move(routine)); }
    template <class T> void LoadAll(const std::string& location) {
        Start(ResourceManager::_loadBundleAllAssets<T>(location, [this](std::vector<Asset<T>> assets) {
            for (const Asset<T>& asset : assets) Came(asset);
            // Marks that the callback ran, and after which assets. A load that fails leaves no
            // such mark.
            came.push_back("all");
        }));
    }
    template <class T> void LoadOne(const std::string& location) {
        Start(ResourceManager::_loadBundle<T>(location, [this](Asset<T> asset) { Came(asset); }));
    }

    // Empties the list as well, so an expectation sees only what came since the previous one.
    std::vector<std::string> Now() { return std::exchange(came, {}); }
    std::vector<std::string> NextFrame() {
        world.Frame(oneFrame);
        return Now();
    }

    TestFolder package;

private:
    // The asset's type picks the overload. An asset that wasn't found is noted as "none", which
    // differs from a callback that didn't run.
    void Came(const Asset<std::string>& text) { came.push_back(text ? *text : "none"); }
    void Came(const Asset<BundleFile>& file) { came.push_back(file ? file->bytes : "none"); }

    World world;
    Witness& owner = world.Create("owner").Add<Witness>();
    /// The assets and log messages received so far.
    std::vector<std::string> came;
    ListenerId listener;
};

TEST_F(ResourceManagerTest, LoadsAllAssetsOfAKind) {
    Put("common/notes", {"b.txt", "table", "a.txt"});
    const std::string location = ResourceManager::_makeBundlePath("Common", "Notes");
    EXPECT_EQ(location, "jar:file://" + package.Path().string() + "!/assets/android5/common/notes.assetbundle");

    LoadAll<std::string>(location);
    LoadAll<BundleFile>(location);
    EXPECT_THAT(Now(), IsEmpty());
    // Both loads finish in one frame, in the order they were started. Files come sorted by name,
    // though b.txt was written first, and "table" counts as a BundleFile but not as a text.
    EXPECT_THAT(NextFrame(), ElementsAre("a.txt", "b.txt", "all", "a.txt", "b.txt", "table", "all"));

    // A folder that doesn't exist, a step out of the bundles, and a plain path without the form
    // that _makeBundlePath gives. Each leads to one message and no callback.
    for (const std::string& missing : {ResourceManager::_makeBundlePath("common", "lost"),
                                       ResourceManager::_makeBundlePath("..", "notes"), std::string("common/notes")}) {
        LoadAll<BundleFile>(missing);
        EXPECT_THAT(NextFrame(), ElementsAre("There is no bundle " + missing));
    }
}

TEST_F(ResourceManagerTest, KeepsWhatWasLoadedSingly) {
    const std::string location = ResourceManager::_makeBundlePath("ui", "notes");
    Put("ui/notes", {"table"});
    LoadOne<std::string>(location);
    // Without a text in the bundle the callback still runs. The missing asset isn't kept, or the
    // next load couldn't find a.txt.
    EXPECT_THAT(NextFrame(), ElementsAre("none"));

    Put("ui/notes", {"b.txt", "a.txt"});
    LoadOne<std::string>(location);
    LoadOne<BundleFile>(location);
    EXPECT_THAT(NextFrame(), ElementsAre("a.txt", "none"));
    LoadOne<std::string>(location);
    // No frame has passed, so this comes from the cache.
    EXPECT_THAT(Now(), ElementsAre("a.txt"));
    LoadOne<BundleFile>(location);
    // What is kept for this location is a text. Asking for a BundleFile logs a message and doesn't
    // run the callback.
    EXPECT_THAT(Now(), ElementsAre(HasSubstr("another kind")));
}

TEST_F(ResourceManagerTest, LoadsTheSharedBundlesOnce) {
    Put("common/atlas", {"icons"});
    Start(ResourceManager::LoadDepBundles());
    EXPECT_THAT(NextFrame(), ElementsAre(HasSubstr("common/simhei")));

    Put("common/simhei", {"font"});
    Start(ResourceManager::LoadDepBundles());
    EXPECT_THAT(NextFrame(), IsEmpty());
    // With the files gone, another read would log a missing bundle as above. Silence means that
    // nothing is read again.
    std::filesystem::remove_all(package.Path() / "common");
    Start(ResourceManager::LoadDepBundles());
    EXPECT_THAT(NextFrame(), IsEmpty());
}

} // namespace
} // namespace game
