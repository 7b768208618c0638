#pragma once

#include <atomic>
#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <thread>

namespace server {

/// Writes files in the background, so that no player waits for the disk. Whatever is still to be written
/// is written before it goes.
class Scribe {
public:
    Scribe();
    ~Scribe();

    /// Only the player's account can read the file.
    void Write(std::string name, std::string content);

    /// False while the disk refuses what is to be written.
    bool Works() const { return works_; }

private:
    void Run();

    std::mutex mutex_;
    std::condition_variable changed_;
    /// By name; a later content takes the place of an earlier one.
    std::map<std::string, std::string> waiting_;
    bool ending_ = false;
    std::atomic<bool> works_ = true;
    std::thread thread_;
};

} // namespace server
