/*
 * Reads typed values out of a parsed JSON tree and turns each mismatch into a JsonError that shows
 * what was expected and what stood there. A reader checks the kind of the value first and then
 * hands out a number, a reference into the tree or a size. The error starts without a path; code
 * that reads nested values can call Within on the way out to put each enclosing name in front.
 * References and pointers returned here point into the tree, so they last only as long as it does
 * and stays unchanged.
 */
#include "engine/base/Json.h"
#include "engine/base/Text.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <optional>

namespace engine {

namespace {

std::string Describe(const std::string& path, const std::string& problem) {
    return path.empty() ? problem : path + ": " + problem;
}

[[noreturn]] void Expected(const char* what, const Json& found) {
    constexpr std::size_t longest = 40;
    // Bytes that are not UTF-8 are replaced, since dump would otherwise throw its own exception
    // type in place of the JsonError.
    std::string text = found.dump(-1, ' ', false, Json::error_handler_t::replace);
    if (text.size() > longest) text = text.substr(0, longest) + "...";
    throw JsonError(std::string("expected ") + what + ", found " + text);
}

} // namespace

JsonError::JsonError(std::string problem) : JsonError("", std::move(problem)) {}

// The base class is initialized first, so Describe reads both strings before they are moved into
// the members.
JsonError::JsonError(std::string path, std::string problem)
    : std::runtime_error(Describe(path, problem)), path_(std::move(path)), problem_(std::move(problem)) {}

// The problem is kept apart from the path so that the text can be built anew around a longer path.
// "2.Name" within "Roles" gives "Roles.2.Name"; an error without a path gets just "Roles", with no
// dot.
JsonError JsonError::Within(std::string_view place) const {
    return JsonError(std::string(place) + (path_.empty() ? "" : "." + path_), problem_);
}

std::string JsonText(const Json& value) {
    return value.dump(-1, ' ', false, Json::error_handler_t::replace);
}

bool IsNull(const Json& value) {
    return value.is_null();
}
bool IsJsonString(const Json& value) {
    return value.is_string();
}

bool JsonBool(const Json& value) {
    if (!value.is_boolean()) Expected("true or false", value);
    return value.get<bool>();
}

// Both bounds are inclusive. A text that ParseNumber can't read ends in the same error as a value
// of another kind, but with a wording that also mentions names.
long long JsonInt(const Json& value, long long lowest, long long highest) {
    std::optional<long long> number;
    if (value.is_number_integer()) number = value.get<long long>();
    if (value.is_string()) number = ParseNumber<long long>(value.get_ref<const std::string&>());
    if (!number) Expected(value.is_string() ? "a whole number or a name that is known here" : "a whole number", value);
    if (*number < lowest || *number > highest) Expected("a number that fits", value);
    return *number;
}

double JsonDouble(const Json& value) {
    // This message leaves out the value, because dump writes infinity and NaN as null and "found
    // null" would mislead.
    if (value.is_number() && !std::isfinite(value.get<double>())) throw JsonError("expected a number that fits");
    if (value.is_number()) return value.get<double>();
    const auto whole = value.is_string() ? ParseNumber<long long>(JsonString(value)) : std::nullopt;
    if (!whole) Expected("a number", value);
    return static_cast<double>(*whole);
}

// The check comes after the conversion: 1e39 is a finite double but lies beyond the largest float,
// about 3.4e38.
float JsonFloat(const Json& value) {
    const float number = static_cast<float>(JsonDouble(value));
    if (!std::isfinite(number)) Expected("a number that fits", value);
    return number;
}

const std::string& JsonString(const Json& value) {
    if (!value.is_string()) Expected("a text", value);
    return value.get_ref<const std::string&>();
}

std::size_t JsonListSize(const Json& list) {
    if (!list.is_array()) Expected("a list", list);
    return list.size();
}

const Json& JsonElement(const Json& list, std::size_t index) {
    return list[index];
}

std::size_t JsonMemberCount(const Json& object) {
    if (!object.is_object()) Expected("an object", object);
    return object.size();
}

const std::string& JsonMemberName(const Json& object, std::size_t index) {
    // Members are stored as a vector of pairs. The iterator gives access by position, while the
    // map's own operator[] looks up a key.
    return object.get_ref<const Json::object_t&>().begin()[index].first;
}

const Json& JsonMemberValue(const Json& object, std::size_t index) {
    return object.get_ref<const Json::object_t&>().begin()[index].second;
}

// Searches linearly from the back, which is what makes the last of two equal names win; the parser
// keeps both. A value that isn't an object gives null too, not an error.
const Json* JsonMember(const Json& object, std::string_view name) {
    if (!object.is_object()) return nullptr;
    const auto& members = object.get_ref<const Json::object_t&>();
    const auto found =
        std::find_if(members.rbegin(), members.rend(), [&](const auto& member) { return member.first == name; });
    return found == members.rend() ? nullptr : &found->second;
}

} // namespace engine
