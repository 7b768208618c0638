/*
 * Finds a connection by name and passes the call on to it. The map owns the connections, and data
 * moves through their send and receive buffers.
 */
#include "game/net/ConnectionManager.h"

#include "game/net/HeartBeatGenerator.h"

namespace game {

bool ConnectionManager::CreateConnection(const std::string& name, ConnectionType type, const std::string& host,
                                         int port) {
    if (Find(name)) return false;
    // Other types leave the name free, so ConnectConnection on it then returns false.
    if (type == ConnectionType::CT_TCP) m_dictConnection[name] = std::make_unique<TCPConnection>(host, port);
    return true;
}

bool ConnectionManager::ConnectConnection(const std::string& name) {
    IConnection* connection = Find(name);
    return connection && connection->Connect();
}

void ConnectionManager::CloseConnection(const std::string& name) {
    // The closed connection stays in the map: its name remains taken, and ReConnectConnection can
    // still find it.
    if (IConnection* connection = Find(name)) connection->Close();
}

bool ConnectionManager::ReConnectConnection(const std::string& name) {
    IConnection* connection = Find(name);
    if (!connection || !connection->ReConnect()) return false;
    // This flag is shared by all connections. A failed attempt leaves it as it was.
    HeartBeatGenerator::enabled = true;
    return true;
}

int ConnectionManager::SendData(const std::string& name, std::string_view data) {
    IConnection* connection = Find(name);
    return connection ? connection->SendToBuffer(data) : 0;
}

std::optional<std::string> ConnectionManager::RecvData(const std::string& name) {
    IConnection* connection = Find(name);
    return connection ? connection->ReceiveFromBuffer() : std::nullopt;
}

// The manager keeps ownership, so the pointer dangles once RemoveConnection erases the entry.
IConnection* ConnectionManager::Find(const std::string& name) const {
    const auto found = m_dictConnection.find(name);
    return found == m_dictConnection.end() ? nullptr : found->second.get();
}

} // namespace game
