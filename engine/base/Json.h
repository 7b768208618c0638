#pragma once

#include <nlohmann/json_fwd.hpp>

#include <cstddef>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

// JSON as the game stores and sends it. A parsed text is a tree that keeps the order of its members;
// the writer makes compact text: no blanks, non-ASCII characters as themselves, 5.0 for a float 5.
//
// The tree is read with the few operations below. Code that needs more of it includes
// <nlohmann/json.hpp> in its .cpp file.

namespace engine {

using Json = nlohmann::ordered_json;

/// What is wrong with a JSON text or value, and where: "Roles.2.Name: expected a text, found 5".
class JsonError : public std::runtime_error {
public:
    explicit JsonError(std::string problem);

    /// Returns this error with the enclosing member's name put before its path.
    JsonError Within(std::string_view place) const;

private:
    JsonError(std::string path, std::string problem);

    std::string path_;
    std::string problem_;
};

/// Throws JsonError.
std::shared_ptr<const Json> ParseJson(std::string_view text);

/// Returns the compact text of a tree.
std::string JsonText(const Json& value);

// Values of a tree. The readers throw JsonError when the value is of another kind. Those that take an index check
// nothing: call JsonListSize or JsonMemberCount first.

bool IsNull(const Json& value);
bool JsonBool(const Json& value);
/// Also accepts an integer in quotes.
long long JsonInt(const Json& value, long long lowest, long long highest);
double JsonDouble(const Json& value);
/// Refuses a number too large for a float: it would become infinity, which can't be written again.
float JsonFloat(const Json& value);
const std::string& JsonString(const Json& value);
bool IsJsonString(const Json& value);

std::size_t JsonListSize(const Json& list);
const Json& JsonElement(const Json& list, std::size_t index);

std::size_t JsonMemberCount(const Json& object);
const std::string& JsonMemberName(const Json& object, std::size_t index);
const Json& JsonMemberValue(const Json& object, std::size_t index);
/// Returns the member with exactly that name, or null. If the name occurs twice, the last one wins.
const Json* JsonMember(const Json& object, std::string_view name);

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
    /// JSON can't represent infinity or NaN: these two throw JsonError for them.
    void Float(float value);
    void Double(double value);
    void Text(std::string_view value);

    std::string Take();

private:
    template <class T> void Real(T value);
    void Separate();
    void Quote(std::string_view value);

    std::string text_;
    bool first_ = true;
};

} // namespace engine
