#include "engine/base/Json.h"

#include <nlohmann/json.hpp>

#include <array>
#include <charconv>
#include <cmath>

namespace engine {

namespace {

std::string Describe(const std::string& path, const std::string& problem) {
    return path.empty() ? problem : path + ": " + problem;
}

[[noreturn]] void Expected(const char* what, const Json& found) {
    constexpr std::size_t longest = 40;
    std::string text = found.dump(-1, ' ', false, Json::error_handler_t::replace);
    if (text.size() > longest) text = text.substr(0, longest) + "...";
    throw JsonError(std::string("expected ") + what + ", found " + text);
}

} // namespace

JsonError::JsonError(std::string problem) : JsonError("", std::move(problem)) {}

JsonError::JsonError(std::string path, std::string problem)
    : std::runtime_error(Describe(path, problem)), path_(std::move(path)), problem_(std::move(problem)) {}

JsonError JsonError::Within(std::string_view place) const {
    return JsonError(std::string(place) + (path_.empty() ? "" : "." + path_), problem_);
}

std::shared_ptr<const Json> ParseJson(std::string_view text) {
    try {
        return std::make_shared<const Json>(Json::parse(text));
    } catch (const Json::exception& error) {
        throw JsonError(error.what());
    }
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

long long JsonInt(const Json& value, long long lowest, long long highest) {
    long long number = 0;
    if (value.is_number_unsigned() && value.get<unsigned long long>() > static_cast<unsigned long long>(highest)) {
        Expected("a smaller number", value);
    } else if (value.is_number_integer()) {
        number = value.get<long long>();
    } else if (value.is_string()) {
        const auto& text = value.get_ref<const std::string&>();
        const char* end = text.data() + text.size();
        const auto [stop, error] = std::from_chars(text.data(), end, number);
        if (error != std::errc() || stop != end) Expected("a whole number", value);
    } else {
        Expected("a whole number", value);
    }
    if (number < lowest || number > highest) Expected("a number that fits", value);
    return number;
}

double JsonDouble(const Json& value) {
    if (value.is_string()) return static_cast<double>(JsonInt(value, INT64_MIN, INT64_MAX));
    if (!value.is_number()) Expected("a number", value);
    return value.get<double>();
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
    return object.get_ref<const Json::object_t&>().begin()[index].first;
}

const Json& JsonMemberValue(const Json& object, std::size_t index) {
    return object.get_ref<const Json::object_t&>().begin()[index].second;
}

const Json* JsonMember(const Json& object, std::string_view name) {
    if (!object.is_object()) return nullptr;
    for (const auto& [key, value] : object.get_ref<const Json::object_t&>())
        if (key == name) return &value;
    return nullptr;
}

void JsonWriter::BeginObject() {
    Separate();
    text_ += '{';
    first_ = true;
}

void JsonWriter::EndObject() {
    text_ += '}';
    first_ = false;
}

void JsonWriter::BeginArray() {
    Separate();
    text_ += '[';
    first_ = true;
}

void JsonWriter::EndArray() {
    text_ += ']';
    first_ = false;
}

void JsonWriter::Name(std::string_view name) {
    Separate();
    Quote(name);
    text_ += ':';
    first_ = true;
}

void JsonWriter::Null() {
    Separate();
    text_ += "null";
}

void JsonWriter::Bool(bool value) {
    Separate();
    text_ += value ? "true" : "false";
}

void JsonWriter::Int(long long value) {
    Separate();
    char digits[24];
    text_.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

void JsonWriter::Float(float value) {
    Real(value);
}
void JsonWriter::Double(double value) {
    Real(value);
}

void JsonWriter::Text(std::string_view value) {
    Separate();
    Quote(value);
}

std::string JsonWriter::Take() {
    first_ = true;
    return std::exchange(text_, {});
}

// The shortest digits that read back to the same value.
template <class T> void JsonWriter::Real(T value) {
    if (!std::isfinite(value)) throw JsonError("an infinite number can't be written");
    Separate();
    char digits[40];
    const std::string_view written(digits, std::to_chars(digits, std::end(digits), value).ptr - digits);
    text_ += written;
    if (written.find_first_of(".e") == std::string_view::npos) text_ += ".0";
}

void JsonWriter::Separate() {
    if (!first_) text_ += ',';
    first_ = false;
}

void JsonWriter::Quote(std::string_view value) {
    static const auto plain = [] {
        std::array<bool, 256> table;
        for (int c = 0; c < 256; ++c) table[c] = c >= 0x20 && c != '"' && c != '\\';
        return table;
    }();

    text_ += '"';
    const char* at = value.data();
    const char* const end = at + value.size();
    while (true) {
        const char* const run = at;
        while (at != end && plain[static_cast<unsigned char>(*at)]) ++at;
        text_.append(run, at);
        if (at == end) break;
        const char c = *at++;
        switch (c) {
        case '"':
            text_ += "\\\"";
            break;
        case '\\':
            text_ += "\\\\";
            break;
        case '\n':
            text_ += "\\n";
            break;
        case '\r':
            text_ += "\\r";
            break;
        case '\t':
            text_ += "\\t";
            break;
        default:
            constexpr char hex[] = "0123456789abcdef";
            text_ += "\\u00";
            text_ += hex[c >> 4];
            text_ += hex[c & 15];
        }
    }
    text_ += '"';
}

} // namespace engine
