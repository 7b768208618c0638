#pragma once

#include <algorithm>
#include <vector>

namespace engine {

/// The list of all shown components of one class. They add themselves when shown and remove themselves when hidden.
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
