#include "game/net/scene/LoggerMono.h"
#include "game/net/scene/WebImageManager.h"

#include "engine/base/Crypto.h"
#include "engine/scene/Object.h"
#include "engine/scene/World.h"
#include "tests/base/TestFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>

namespace game {
namespace {

using testing::HasSubstr;
using testing::Not;

TEST(Logger, OffersTheErrorsOfTheLastRun) {
    const TestFolder folder;
    const struct {
        const char* file;
        std::optional<std::string> errors;
    } cases[] = {
        {"", std::nullopt},
        {"lost line\n[2026-01-02 03:04:05] [Warning] [careful] []\nmore\n", std::nullopt},
        {"[2026-01-02 03:04:05] [Exception] [oh] [a\nb]\n[2026-01-02 03:04:06] [Warning] [careful] [c]\n"
         "[2026-01-02 03:04:07] [Error] [MT_UPLOAD_LOG_REQ Sent] [d\ne]\n[2026-01-02 03:04:08] [Error] [no] []\n",
         "[2026-01-02 03:04:05] [Exception] [oh] [a\nb]\n[2026-01-02 03:04:08] [Error] [no] []\n"},
    };
    for (const auto& c : cases) {
        Files::Write("Quillfen.log.txt", c.file);
        LoggerMono logger;
        logger.OnCreated();
        EXPECT_EQ(LoggerMono::errorLog, c.errors);
    }

    Log::Info("for nobody");
    Log::Error("for the developers");
    const std::string file = Files::Read("Quillfen.log.txt").value();
    EXPECT_THAT(file, HasSubstr("] [Warning] [logger Start, time: "));
    EXPECT_THAT(file, HasSubstr("] [Error] [for the developers] ["));
    EXPECT_THAT(file, Not(HasSubstr("for nobody")));
    LoggerMono next;
    next.OnCreated();
    EXPECT_THAT(LoggerMono::errorLog.value_or(""), HasSubstr("for the developers"));
}

/// A PNG of one white pixel.
const std::string kPicture = FromBase64("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAA"
                                        "CklEQVR4nGP4DwABAQEAsTj2FAAAAABJRU5ErkJggg==")
                                 .value_or("");

struct Loader final : Component {
    FIELDS(Loader)
};

TEST(WebImages, AreDownloadedOnceAndKept) {
    const TestFolder folder;
    httplib::Server web;
    web.Get("/white.png",
            [](const httplib::Request&, httplib::Response& response) { response.set_content(kPicture, "image/png"); });
    const std::string address = "http://127.0.0.1:" + std::to_string(web.bind_to_any_port("127.0.0.1"));
    std::thread thread([&] { web.listen_after_bind(); });

    World world;
    Object& object = world.Create("Loader");
    Loader& loader = object.Add<Loader>();
    const std::vector<std::string> addresses = {address + "/none.png", address + "/white.png"};
    bool isDone = false;
    const auto download = [&]() -> Routine {
        co_await WebImageManager::DownloadWebImages(addresses);
        isDone = true;
    };
    loader.StartRoutine(download());
    for (int frame = 0; frame < 2000 && !isDone; ++frame) {
        world.Frame(0.02f);
        usleep(1000);
    }
    web.stop();
    thread.join();
    EXPECT_TRUE(isDone);

    WebImageManager& images = WebImageManager::Instance();
    const auto white = images.GetLocalSprite(address + "/white.png");
    EXPECT_TRUE(white);
    EXPECT_FALSE(images.GetLocalSprite(address + "/none.png"));
    EXPECT_EQ(images.GetLocalSprite(address + "/white.png"), white);
    images.DeleteAllWebImages();
    EXPECT_FALSE(images.GetLocalSprite(address + "/white.png"));
    EXPECT_THAT(WebImageManager::GetWebImageLocalPath("http://a.b/c?d"), Not(HasSubstr("?")));
}

} // namespace
} // namespace game
