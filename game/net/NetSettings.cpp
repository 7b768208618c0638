/*
 * Builds the settings in layers and then puts them in force. `Read` starts from the defaults, lays
 * the file and then the environment over them, checks the result and chooses the folder for server
 * files. `Use` hands the key and the address to the messaging code and keeps the settings for
 * `Current`. It checks nothing itself, so `problem` has to be looked at before.
 */
#include "game/net/NetSettings.h"

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "game/designdata/Localization.h"
#include "game/net/WWWMgr.h"

#include <algorithm>
#include <cstdlib>

namespace game {
namespace {

constexpr const char* kFile = "Settings";
constexpr std::size_t kKeyLength = 16;

std::string NewKey() {
    // 16 bytes give 24 characters of Base64. The first 16 hold no padding and are plain ASCII, so
    // the key passes `ProblemWith`.
    return ToBase64(RandomBytes(kKeyLength)).substr(0, kKeyLength);
}

std::string PathOfFile() {
    return (Files::Folder() / kFile).string();
}

/// Returns nothing if the file can't be read, or is missing and can't be written.
std::optional<std::string> ReadOrWriteFile() {
    // A file that exists but can't be read isn't replaced, since a new key couldn't decrypt what
    // the old one encrypted.
    if (Files::Exists(kFile)) return Files::Read(kFile);
    NetSettings settings;
    settings.CipherKey = NewKey();
    const std::string text = ToJson(settings);
    return Files::Write(kFile, text, Files::OwnerOnly) ? std::optional(text) : std::nullopt;
}

void TakeFromFile(NetSettings& settings) {
    const std::optional<std::string> text = ReadOrWriteFile();
    if (!text) {
        settings.problem = Format(LocalizationMgr::Get("TEXT_CANNOTWRITE"), PathOfFile());
        return;
    }
    try {
        FromJson(*text, settings);
    } catch (const JsonError& error) {
        settings.problem =
            Format(LocalizationMgr::Get("TEXT_BADSETTINGS"), PathOfFile(), std::string_view(error.what()));
    }
}

void TakeFromEnvironment(std::string& value, const char* name) {
    // A variable that is set but empty counts too: it clears the value from the file.
    if (const char* text = std::getenv(name)) value = text;
}

/// Returns what is wrong with the settings, or an empty text.
std::string ProblemWith(const NetSettings& settings) {
    // Excludes spaces and control characters. Bytes above 127 fail whether `char` is signed or
    // not.
    const auto isAscii = [](char c) { return c > ' ' && c < 127; };
    if (settings.CipherKey.size() != kKeyLength || !std::ranges::all_of(settings.CipherKey, isAscii))
        return Format(LocalizationMgr::Get("TEXT_BADCIPHERKEY"), kKeyLength, settings.CipherKey.size(), PathOfFile());
    if (settings.Scheme != "http" && settings.Scheme != "https")
        return Format(LocalizationMgr::Get("TEXT_BADSCHEME"), settings.Scheme);
    if (settings.Port < 1 || settings.Port > 65535) return LocalizationMgr::Get("TEXT_BADPORT");
    return "";
}

/// The address alone isn't enough, since it can pass on to another server. The digest doesn't reveal the key.
std::string FolderOf(const NetSettings& settings) {
    if (settings.Host.empty()) return "";
    // The scheme isn't part of the name, so changing it alone keeps the same folder.
    return Format("OtherServers/{0}/", GetMD5(Format("{0}:{1} {2}", settings.Host, settings.Port, settings.CipherKey)));
}

} // namespace

NetSettings NetSettings::Read() {
    NetSettings settings;
    TakeFromFile(settings);
    if (!settings.problem.empty()) return settings;

    // If the file names a host, its key belongs to that server.
    const std::string ownKey = settings.Host.empty() ? settings.CipherKey : "";
    TakeFromEnvironment(settings.Scheme, "QUILLFEN_SCHEME");
    TakeFromEnvironment(settings.Host, "QUILLFEN_HOST");
    if (!settings.Host.empty()) TakeFromEnvironment(settings.CipherKey, "QUILLFEN_CIPHER_KEY");
    std::string port = std::to_string(settings.Port);
    TakeFromEnvironment(port, "QUILLFEN_PORT");
    // Text that is no number becomes 0, which `ProblemWith` then rejects as a port.
    settings.Port = ParseNumber<int>(port).value_or(0);
    settings.problem = ProblemWith(settings);
    // Compares keys and not addresses, so setting QUILLFEN_HOST alone over a file without a host
    // doesn't change the folder.
    if (settings.CipherKey != ownKey) settings.serverFolder = FolderOf(settings);
    return settings;
}

static NetSettings& InUse() {
    static NetSettings settings;
    return settings;
}

const NetSettings& NetSettings::Current() {
    return InUse();
}

void NetSettings::Use(NetSettings settings) {
    KeyGenerator::SetKey(settings.CipherKey);
    WWWMgr::SetMsgParser(std::make_shared<AESEncryptedMessageParser>());
    WWWMgr::SetURL(settings.AddressOf(settings.Server()));
    // Comes last, since the lines above still read `settings`. References from `Current` stay
    // valid and show the new values.
    InUse() = std::move(settings);
}

std::string NetSettings::AddressOf(const IPPort& server) const {
    return Format("{0}://{1}:{2}/GrimselWebApi/Apps/GameLogic/index.php", Scheme, server.IP, server.Port);
}

} // namespace game
