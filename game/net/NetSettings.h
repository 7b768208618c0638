#pragma once

#include "game/net/ServiceMessages.h"

// Where the game's server is, and the key that ciphers all they say to each other and the saved games.
//
// They stand in the file "Settings" in the game's folder, which the first start writes with a key of its
// own; whoever plays on another server puts that server's key there. QUILLFEN_SCHEME, QUILLFEN_HOST,
// QUILLFEN_PORT and QUILLFEN_CIPHER_KEY in the environment go before the file.

namespace game {

struct NetSettings {
    std::string Scheme = "http";
    /// Empty: the game runs a server of its own.
    std::string Host;
    int Port = 80;
    /// 16 characters of ASCII.
    std::string CipherKey;
    /// The game's identifier at the video ad service.
    std::string AdGameID = "varnholt";

    /// Why the game can't start with these; empty when it can.
    std::string problem;

    IPPort Server() const { return {Host, Port}; }
    /// Of the game's logic on a server.
    std::string AddressOf(const IPPort& server) const;

    static NetSettings Read();
    /// Those that the game runs with.
    static const NetSettings& Current();
    /// From now on the game runs with these: its messages go to their server, ciphered with their key.
    static void Use(NetSettings settings);

    FIELDS(NetSettings, Scheme, Host, Port, CipherKey, AdGameID)
};

} // namespace game
