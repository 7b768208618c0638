#pragma once

#include <nlohmann/json_fwd.hpp>

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

// JSON as the game stores and sends it. A parsed text is a tree that keeps the order of its members;
// the writer makes compact text: no blanks, non-ASCII characters as themselves, 5.0 for a float 5.

namespace engine {

using Json = nlohmann::ordered_json;

class JsonError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Throws JsonError.
std::shared_ptr<const Json> ParseJson(std::string_view text);

class JsonWriter {
public:
    void BeginObject();
    void EndObject();
    void BeginArray();
    void EndArray();
    void Name(std::string_view name);

    void Null();
    void Bool(bool value);
    void Int(long long value);
    void Float(float value);
    void Double(double value);
    void Text(std::string_view value);

    std::string Take();

private:
    void Separate();

    std::string text_;
    bool first_ = true;
};

} // namespace engine
