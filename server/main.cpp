#include "engine/base/Text.h"
#include "engine/resources/Resources.h"
#include "game/designdata/GlobalGameData.h"
#include "game/designdata/Localization.h"
#include "game/net/Cipher.h"
#include "game/net/NetSettings.h"
#include "server/GameServer.h"

#include <csignal>
#include <cstdio>

// The small server as a program of its own, for several players on one network.
//
//     game_server [PORT [ADDRESS]]      port 8080 of this machine alone, unless told otherwise
//
// It takes the cipher key from the game's settings; every player needs the same one. The game's package lies
// beside it.

static constexpr const char* kUsage = "usage: game_server [PORT [ADDRESS]]\n";

static int Fail(const std::string& problem) {
    std::fprintf(stderr, "%s\n", problem.c_str());
    return 1;
}

/// Serves until SIGINT or SIGTERM, or until the database stops. Returns the exit code.
static int Serve(const std::string& address, int port) {
    sigset_t endings;
    sigemptyset(&endings);
    for (const int signal : {SIGINT, SIGTERM}) sigaddset(&endings, signal);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    const server::GameServer server(address, port);
    if (server.Port() == 0)
        return Fail(
            engine::Format("Port {0} of {1} can't be opened. Name another one: game_server PORT", port, address));
    if (server.Problem().empty()) std::printf("The server listens on port %d of %s\n", server.Port(), address.c_str());
    std::fflush(stdout);
    // Damage to the database can also show later, when a request reads that part of it.
    constexpr timespec second{.tv_sec = 1};
    while (server.Problem().empty())
        if (sigtimedwait(&endings, nullptr, &second) > 0) return 0;
    return Fail(server.Problem());
}

int main(int argc, char** argv) {
    if (argc > 1 && std::string_view(argv[1]) == "--help") {
        std::fputs(kUsage, stdout);
        return 0;
    }
    const int port = argc > 1 ? engine::ParseNumber<int>(argv[1]).value_or(-1) : 8080;
    if (argc > 3 || port < 0 || port > 65535) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    const auto package = std::filesystem::canonical("/proc/self/exe").parent_path() / "package";
    engine::Resources::Open(package);
    if (!game::LocalizationMgr::Load()) return Fail("The game's package is missing from " + package.string());
    const game::NetSettings settings = game::NetSettings::Read();
    if (!settings.problem.empty()) return Fail(settings.problem);
    game::KeyGenerator::SetKey(settings.CipherKey);
    game::GlobalGameData::Instance().LoadFiles();
    return Serve(argc > 2 ? argv[2] : "127.0.0.1", port);
}
