#include "server/Scribe.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace server {

using namespace engine;

Scribe::Scribe() : thread_([this] { Run(); }) {}

Scribe::~Scribe() {
    {
        const std::lock_guard lock(mutex_);
        ending_ = true;
    }
    changed_.notify_one();
    thread_.join();
}

void Scribe::Write(std::string name, std::string content) {
    {
        const std::lock_guard lock(mutex_);
        waiting_[std::move(name)] = std::move(content);
    }
    changed_.notify_one();
}

void Scribe::Run() {
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
        if (waiting_.empty()) return;
        const auto file = waiting_.extract(waiting_.begin());
        lock.unlock();
        works_ = Files::Write(file.key(), file.mapped(), Files::OwnerOnly);
        if (!works_) Log::Error("The server can't write {0}", file.key());
        lock.lock();
    }
}

} // namespace server
