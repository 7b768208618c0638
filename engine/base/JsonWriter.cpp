/*
 * Builds compact JSON text by appending to one string, without a tree in between. Each value and
 * name first goes through Separate, which decides from the single flag first_ whether a comma is
 * due. No stack of open objects is kept, so the caller must pair every begin with its end and give
 * a Name before each value in an object. Take hands over the text and leaves the writer ready for
 * another.
 */
#include "engine/base/Json.h"
#include "engine/base/JsonCharacters.h"

#include <charconv>
#include <cmath>
#include <utility>

namespace engine {

void JsonWriter::BeginObject() {
    Separate();
    text_ += '{';
    first_ = true;
}

void JsonWriter::EndObject() {
    // The closed object is now itself an element of what encloses it, so whatever follows it needs
    // a comma.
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
    // The value after the colon must get no comma. For {"a":1,"b":2} the name a sets the flag, the
    // 1 clears it, and so the comma comes before "b".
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
    // The longest value, -9223372036854775808, has 20 characters.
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
    // A saved game travels as long texts of JSON. With room for their escapes, they are copied once.
    text_.reserve(text_.size() + value.size() + value.size() / 2);
    Separate();
    Quote(value);
}

std::string JsonWriter::Take() {
    first_ = true;
    return std::exchange(text_, {});
}

// Writes the shortest digits that read back to the same value.
template <class T> void JsonWriter::Real(T value) {
    // Checked before Separate, so that a throw leaves neither a stray comma nor a changed flag.
    if (!std::isfinite(value)) throw JsonError("an infinite number can't be written");
    Separate();
    char digits[40];
    // The type matters here: as a float, 0.1f gives "0.1", while widened to a double it would give
    // 0.10000000149011612.
    const std::string_view written(digits, std::to_chars(digits, std::end(digits), value).ptr - digits);
    text_ += written;
    // Keeps whole numbers recognizable as floating point: 5 becomes "5.0", which the parser reads
    // as a double again. "1e+05" already has its exponent and stays as it is.
    if (written.find_first_of(".e") == std::string_view::npos) text_ += ".0";
}

void JsonWriter::Separate() {
    if (!first_) text_ += ',';
    first_ = false;
}

void JsonWriter::Quote(std::string_view value) {
    text_ += '"';
    const char* at = value.data();
    const char* const end = at + value.size();
    // Copies a run of plain bytes at once, then escapes the one byte that ended it. Bytes from
    // 0x80 up count as plain, so UTF-8 passes through unchanged.
    while (true) {
        const char* const run = at;
        at = EndOfPlainRun(at, end);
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
