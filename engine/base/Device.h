#pragma once

#include <optional>
#include <string>

// What the game knows of the device that it runs on.

namespace engine {

struct DeviceInfo {
    /// The network address, 127.0.0.1 without a network.
    std::string address;
    /// A random ID, created at the first start. It is enough to log in, so it is protected like a password.
    std::string id;
    std::string model;
    std::string name;
    int windowWidth = 0;
    int windowHeight = 0;
    /// The system's locale, such as "zh_TW".
    std::string language;
};

class Device {
public:
    /// Returns the device's current details.
    static DeviceInfo Info();
    /// Needs no device ID, so it creates none.
    static bool SpeaksTraditionalChinese();
    static void SetWindowSize(int width, int height);

    /// For tests: makes Info return these details. Passing nothing restores the real ones.
    static void Pretend(std::optional<DeviceInfo> info);
};

} // namespace engine
