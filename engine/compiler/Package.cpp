/*
 * Reads and writes whole files and keeps the output folder equal to what the current build has
 * written. Write records each name, and RemoveOthers then deletes the files without a record, so
 * it must come after the last Write.
 */
#include "engine/compiler/Package.h"

#include <fstream>
#include <iterator>
#include <stdexcept>
#include <vector>

namespace engine {

namespace fs = std::filesystem;

std::string ReadWhole(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error(file.string() + " can't be read");
    return std::string(std::istreambuf_iterator<char>(stream), {});
}

void WriteWhole(const fs::path& file, std::string_view bytes) {
    fs::create_directories(file.parent_path());
    std::ofstream stream(file, std::ios::binary);
    stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Flushing here brings out errors, such as a full disk, that buffering would hide until the
    // stream closes.
    if (!stream.flush()) throw std::runtime_error(file.string() + " can't be written");
}

void Package::Write(const std::string& name, std::string_view bytes) {
    const fs::path file = folder_ / name;
    // Recorded before the comparison, so that an unchanged file also survives RemoveOthers.
    if (!written_.insert(name).second) throw std::runtime_error("two sources make the same file " + name);
    if (fs::exists(file) && fs::file_size(file) == bytes.size() && ReadWhole(file) == bytes) return;
    WriteWhole(file, bytes);
}

void Package::Copy(const std::string& name, const fs::path& from) {
    Write(name, ReadWhole(from));
}

void Package::RemoveOthers() const {
    // Files are collected first, so the folder doesn't change while it is being walked.
    std::vector<fs::path> others;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder_))
        if (entry.is_regular_file() && !written_.contains(entry.path().lexically_relative(folder_).generic_string()))
            others.push_back(entry.path());
    for (const fs::path& file : others) fs::remove(file);
}

} // namespace engine
