#pragma once

#include "game/net/ServiceMessages.h"

// The server's address, and the key that encrypts messages and saved games.
//
// They are read from the file "Settings" in the game's folder, which the first start writes with a random key. That is
// the key of the game's own server, which `game_server` runs for several players. To play on another one, set its
// address and its key in the environment variables QUILLFEN_SCHEME, QUILLFEN_HOST, QUILLFEN_PORT and
// QUILLFEN_CIPHER_KEY, which override the file, or put both into the file. Without a host, QUILLFEN_CIPHER_KEY has no
// effect: the game's own server keeps its own key.
//
// User IDs, names and tokens mean something else on each server. So the files that hold them are in the game's folder
// only for the game's own server, and in a folder below "OtherServers" for any other. Unless the file names a host,
// whoever plays on a server with the file's key is on the own one, whichever address leads there.

namespace game {

struct NetSettings {
    std::string Scheme = "http";
    /// If it is empty, the game runs a server of its own.
    std::string Host;
    int Port = 80;
    /// 16 characters of ASCII.
    std::string CipherKey;
    /// The game's identifier at the video ad service.
    std::string AdGameID = "varnholt";

    /// The folder of another server's files, with a "/" at its end. Empty for the game's own server.
    std::string serverFolder;
    /// Why these settings are invalid, in the words that players read. Empty if they are valid.
    std::string problem;

    IPPort Server() const { return {Host, Port}; }
    /// Returns the URL of the game logic on that server.
    std::string AddressOf(const IPPort& server) const;

    /// Returns the path of a file that is valid on this server alone, such as a token or a saved game.
    std::string ServerFile(std::string_view name) const { return serverFolder + std::string(name); }

    static NetSettings Read();
    /// Returns the settings in use.
    static const NetSettings& Current();
    /// Installs the settings: from now on messages go to their server, encrypted with their key.
    static void Use(NetSettings settings);

    FIELDS(NetSettings, Scheme, Host, Port, CipherKey, AdGameID)
};

} // namespace game
