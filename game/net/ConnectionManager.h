#pragma once

#include "game/net/TCPConnection.h"

#include <map>

namespace game {

/// Keeps connections by name. An operation on an unknown name does nothing and returns false, 0 or an empty value.
class ConnectionManager {
public:
    /// Returns false if the name is taken. Only TCP is implemented: other types create no connection, but return true.
    bool CreateConnection(const std::string& name, ConnectionType type, const std::string& host, int port);
    bool ConnectConnection(const std::string& name);
    void CloseConnection(const std::string& name);
    /// Heartbeats resume once it succeeds.
    bool ReConnectConnection(const std::string& name);
    void RemoveConnection(const std::string& name) { m_dictConnection.erase(name); }

    int SendData(const std::string& name, std::string_view data);
    std::optional<std::string> RecvData(const std::string& name);

    IConnection* Find(const std::string& name) const;

    /// These two do nothing: data is polled with RecvData.
    void AddDataListener() {}
    void RemoveDataListener() {}

private:
    std::map<std::string, std::unique_ptr<IConnection>> m_dictConnection;
};

} // namespace game
