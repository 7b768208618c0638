#pragma once

#include <exception>
#include <string>
#include <vector>

namespace engine {

/// Collects the errors in the content, so that one build reports all of them.
class Problems {
public:
    void Add(std::string problem) { problems_.push_back(std::move(problem)); }

    /// Runs the work, and records its exception if it throws.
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
