#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>

namespace engine {

/// The output folder of a content build. A file is written only if it has changed, and files that this build didn't
/// produce are deleted at the end.
class Package {
public:
    explicit Package(std::filesystem::path folder) : folder_(std::move(folder)) {}

    /// Announces a file that will be written later, so that look-ups already find it.
    void Expect(const std::string& name) { expected_.insert(name); }
    bool Has(const std::string& name) const { return expected_.contains(name) || written_.contains(name); }

    void Write(const std::string& name, std::string_view bytes);
    void Copy(const std::string& name, const std::filesystem::path& from);
    void RemoveOthers() const;

private:
    std::filesystem::path folder_;
    std::set<std::string> expected_;
    std::set<std::string> written_;
};

std::string ReadWhole(const std::filesystem::path& file);
void WriteWhole(const std::filesystem::path& file, std::string_view bytes);

} // namespace engine
