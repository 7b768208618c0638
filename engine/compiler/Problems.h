#pragma once

#include <exception>
#include <string>
#include <vector>

namespace engine {

/// What is wrong with the content, collected so that one build tells all of it.
class Problems {
public:
    void Add(std::string problem) { problems_.push_back(std::move(problem)); }

    /// Does something that may throw, and keeps what went wrong.
    template <class Work> void Guard(Work work) {
        try {
            work();
        } catch (const std::exception& error) {
            Add(error.what());
        }
    }

    const std::vector<std::string>& All() const { return problems_; }

private:
    std::vector<std::string> problems_;
};

} // namespace engine
