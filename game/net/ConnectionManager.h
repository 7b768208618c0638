#pragma once

#include "game/net/TCPConnection.h"

#include <map>

namespace game {

/// Connections by name. What concerns an unknown name does nothing and gives false, 0 or none.
class ConnectionManager {
public:
    /// False where the name is taken. Only TCP exists so far: other types make nothing.
    bool CreateConnection(const std::string& name, ConnectionType type, const std::string& host, int port);
    bool ConnectConnection(const std::string& name);
    void CloseConnection(const std::string& name);
    /// Heartbeats go on once it succeeds.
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
