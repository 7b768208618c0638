#pragma once

#include <algorithm>
#include <vector>

namespace engine {

/// The shown components of one kind. They add themselves when they are shown and leave when hidden.
template <class T> class Roster {
public:
    void Add(T& member) { members_.push_back(&member); }
    void Remove(T& member) { std::erase(members_, &member); }

    auto begin() const { return members_.begin(); }
    auto end() const { return members_.end(); }

private:
    std::vector<T*> members_;
};

} // namespace engine
