/*
 * Collects what the game tells about its device: address, stored ID, model, host name, window size
 * and language. Info asks the system anew on each call, except for the window size, which
 * SetWindowSize keeps here. A pretended device replaces all of it, and then Info neither reads nor
 * stores anything.
 */
#include "engine/base/Device.h"

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <cstdlib>
#include <fstream>

namespace engine {

namespace {

std::optional<DeviceInfo> pretended;
int windowWidth = 1280;
int windowHeight = 720;

std::string OwnAddress() {
    std::string address = "127.0.0.1";
    ifaddrs* interfaces = nullptr;
    if (getifaddrs(&interfaces) != 0) return address;
    for (const ifaddrs* at = interfaces; at; at = at->ifa_next) {
        const bool usable = at->ifa_addr && at->ifa_addr->sa_family == AF_INET && (at->ifa_flags & IFF_UP) &&
                            !(at->ifa_flags & IFF_LOOPBACK);
        if (!usable) continue;
        char text[INET_ADDRSTRLEN];
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(at->ifa_addr)->sin_addr, text, sizeof text);
        address = text;
        break;
    }
    freeifaddrs(interfaces);
    return address;
}

std::string NewID() {
    constexpr char hex[] = "0123456789abcdef";
    std::string id;
    for (const char byte : RandomBytes(16)) {
        // A char may be negative, so the mask cuts off the copies of its sign bit: 0xa7 gives
        // "a7".
        id += hex[byte >> 4 & 15];
        id += hex[byte & 15];
    }
    return id;
}

std::string OwnID() {
    constexpr std::string_view file = "DeviceID";
    if (const auto stored = Files::Read(file); stored && !stored->empty()) return *stored;
    const std::string id = NewID();
    if (Files::Write(file, id, Files::OwnerOnly)) return id;
    Log::Once("DeviceID", LogLevel::Error, "The device ID can't be stored: the next start opens another account");
    // Set only once, so while storing fails, later calls return the first ID and not the one they
    // have just made.
    static const std::string untilTheEnd = id;
    return untilTheEnd;
}

std::string Model(const utsname& system) {
    std::string model;
    std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), model);
    return Trim(model).empty() ? system.machine : Trim(model);
}

std::string SystemLanguage() {
    // These stand in the order of precedence of POSIX locales, and an empty variable counts as
    // unset. "zh_TW.UTF-8" gives "zh_TW".
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (value && *value) return Split(value, '.').front();
    }
    return "";
}

} // namespace

bool Device::SpeaksTraditionalChinese() {
    // Doesn't go through Info, which may create the ID file.
    const std::string language = pretended ? pretended->language : SystemLanguage();
    return language.starts_with("zh_TW") || language.starts_with("zh_HK") || language.find("Hant") != std::string::npos;
}

DeviceInfo Device::Info() {
    if (pretended) return *pretended;
    utsname system{};
    uname(&system);
    return {OwnAddress(), OwnID(), Model(system), system.nodename, windowWidth, windowHeight, SystemLanguage()};
}

void Device::SetWindowSize(int width, int height) {
    windowWidth = width;
    windowHeight = height;
}

void Device::Pretend(std::optional<DeviceInfo> info) {
    pretended = std::move(info);
}

} // namespace engine
