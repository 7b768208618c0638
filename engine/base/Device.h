#pragma once

#include <optional>
#include <string>

// What the game knows of the device that it runs on.

namespace engine {

struct DeviceInfo {
    /// The network address, 127.0.0.1 without a network.
    std::string address;
    /// Random, made at the first start. It alone opens an account, so it is kept like a password.
    std::string id;
    std::string model;
    std::string name;
    int windowWidth = 0;
    int windowHeight = 0;
    /// Of the system, as in "zh_TW".
    std::string language;

    bool SpeaksTraditionalChinese() const;
};

class Device {
public:
    /// The device as it is now.
    static DeviceInfo Info();
    static void SetWindowSize(int width, int height);

    /// From now on Info answers with this; with none, as before.
    static void Pretend(std::optional<DeviceInfo> info);
};

} // namespace engine
