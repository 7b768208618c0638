#pragma once

#include "engine/base/Ref.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

// An Event is a list of listeners that are called in the order in which they were added.
//
// Raise works on a snapshot of the list. So a listener may add, remove or clear listeners, and hide or destroy its own
// object; the remaining ones are still called. A listener that was added with an owner is skipped once that owner is
// destroyed.

namespace engine {

using ListenerId = std::uint32_t;

template <class... Args> class Event {
public:
    using Listener = std::function<void(Args...)>;

    ListenerId Add(Listener listener) { return Insert({++lastId_, false, nullptr, std::move(listener)}); }

    /// The listener is called only while the owner lives.
    ListenerId Add(Tracked& owner, Listener listener) { return Insert({++lastId_, true, &owner, std::move(listener)}); }

    void Remove(ListenerId id) {
        if (!entries_) return;
        auto rest = std::make_shared<std::vector<Entry>>();
        for (const Entry& entry : *entries_)
            if (entry.id != id) rest->push_back(entry);
        entries_ = std::move(rest);
    }

    void Clear() { entries_.reset(); }
    bool Empty() const { return !entries_ || entries_->empty(); }

    void Raise(Args... args) const {
        const auto current = entries_;
        if (!current) return;
        for (const Entry& entry : *current)
            if (entry.Wanted()) entry.listener(args...);
    }

private:
    struct Entry {
        ListenerId id;
        bool owned;
        Ref<Tracked> owner;
        Listener listener;

        bool Wanted() const { return !owned || (owner && !owner->Destroyed()); }
    };

    /// The list is copied on change, never on Raise: a running Raise keeps the list that it started with.
    ListenerId Insert(Entry entry) {
        auto next = entries_ ? std::make_shared<std::vector<Entry>>(*entries_) : std::make_shared<std::vector<Entry>>();
        next->push_back(std::move(entry));
        entries_ = std::move(next);
        return lastId_;
    }

    std::shared_ptr<const std::vector<Entry>> entries_;
    ListenerId lastId_ = 0;
};

} // namespace engine
