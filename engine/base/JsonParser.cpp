/*
 * Turns a JSON text into a tree in one pass, with a single position that moves forward through the
 * text. Value looks at the next character and picks the method for that kind of value; Object and
 * List call Value again for what they contain. Any violation throws a JsonError with the byte
 * offset reached, and no partial tree gets out. The text is not copied, so it must outlive the
 * Parser, which serves for one call of Whole: neither the position nor the depth is reset.
 */
#include "engine/base/Json.h"
#include "engine/base/JsonCharacters.h"
#include "engine/base/Text.h"

#include <nlohmann/json.hpp>

#include <charconv>

// A recursive-descent parser. Saved games are large and are read while the player waits, so it favours the common case:
// strings are copied in runs without escapes, and an object is built at once when all its members are known.

namespace engine {

namespace {

// Each level of nesting uses some of the call stack, so the limit turns a very deep text into an
// error before the stack runs out.
constexpr int kMaxDepth = 200;

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

class Parser {
public:
    explicit Parser(std::string_view text) : start_(text.data()), at_(start_), end_(start_ + text.size()) {}

    Json Whole() {
        Json value = Value();
        SkipBlanks();
        // Only blanks may follow the value: "1 2" fails here at byte 2.
        if (at_ != end_) Fail("the text goes on after its value");
        return value;
    }

private:
    struct Member {
        std::string name;
        Json value;
    };

    [[noreturn]] void Fail(const char* problem) const {
        throw JsonError("byte " + std::to_string(at_ - start_) + ": " + problem);
    }

    // The zero returned at the end matches nothing the grammar accepts, so callers can compare
    // without testing for the end. A real zero byte in the text is refused for the same reason.
    char Peek() const { return at_ == end_ ? '\0' : *at_; }

    void SkipBlanks() {
        while (at_ != end_ && (*at_ == ' ' || *at_ == '\n' || *at_ == '\r' || *at_ == '\t')) ++at_;
    }

    /// Skips white space, and consumes the character if it comes next.
    bool Take(char c) {
        SkipBlanks();
        if (Peek() != c) return false;
        ++at_;
        return true;
    }

    Json Value() {
        SkipBlanks();
        switch (Peek()) {
        case '"':
            return Text();
        case '{':
            return Object();
        case '[':
            return List();
        case 't':
            return Word("true", true);
        case 'f':
            return Word("false", false);
        case 'n':
            return Word("null", nullptr);
        default:
            // Whatever starts no other value lands here, the end of the text included, and Number
            // reports it with "expected a value".
            return Number();
        }
    }

    // Compares only the length of the word. In "truex" the word is accepted, and the caller then
    // fails on the x, where it expects a comma, a closing bracket or the end.
    Json Word(std::string_view word, Json value) {
        if (!std::string_view(at_, end_ - at_).starts_with(word)) Fail("expected a value");
        at_ += word.size();
        return value;
    }

    // Open objects share members_ as a stack, and `first` marks where this object's part begins.
    // For {"a":1,"b":{"c":2}} the outer object starts at 0 and stores a there; the inner one
    // starts at 1, stores c, moves it out and shrinks the stack to 1 again; then b takes place 1.
    Json Object() {
        Enter();
        const std::size_t first = members_.size();
        if (!Take('}')) {
            do {
                SkipBlanks();
                // Text skips the opening quote without looking at it, so it has to be checked
                // here. This also refuses a comma before the closing brace.
                if (Peek() != '"') Fail("expected the name of a member");
                std::string name = Text();
                if (!Take(':')) Fail("expected a colon");
                Json value = Value();
                // The member is added only once its value is complete, because nested objects use
                // the top of the same stack meanwhile.
                members_.push_back({std::move(name), std::move(value)});
            } while (Take(','));
            if (!Take('}')) Fail("expected a comma or the end of the object");
        }
        Json object = Json::object();
        auto& to = object.get_ref<Json::object_t&>();
        // The exact size is reserved, so the vector never grows and moves its pairs. emplace_back
        // doesn't compare names, so duplicates stay in the tree, in their order.
        to.reserve(members_.size() - first);
        for (std::size_t i = first; i < members_.size(); ++i)
            to.emplace_back(std::move(members_[i].name), std::move(members_[i].value));
        members_.resize(first);
        --depth_;
        return object;
    }

    Json List() {
        Enter();
        Json list = Json::array();
        auto& to = list.get_ref<Json::array_t&>();
        if (!Take(']')) {
            do to.push_back(Value());
            while (Take(','));
            if (!Take(']')) Fail("expected a comma or the end of the list");
        }
        --depth_;
        return list;
    }

    // Consumes the opening bracket and counts the level; Object and List take the level back
    // before they return. 200 nested values pass, the 201st fails.
    void Enter() {
        ++at_;
        if (++depth_ > kMaxDepth) Fail("the values are nested too deeply");
    }

    // Expects to stand on the opening quote and ends behind the closing one.
    std::string Text() {
        std::string text;
        ++at_;
        while (true) {
            const char* const run = at_;
            at_ = EndOfPlainRun(at_, end_);
            text.append(run, at_);
            if (Peek() == '"') break;
            // A plain run stops at a quote, a backslash, a control character or the end. The first
            // two are handled, so what remains is an error.
            if (Peek() != '\\') Fail("a text without end, or with a control character");
            ++at_;
            Escape(text);
        }
        ++at_;
        return text;
    }

    void Escape(std::string& text) {
        const char c = Peek();
        ++at_;
        switch (c) {
        case '"':
        case '\\':
        case '/':
            text += c;
            return;
        case 'n':
            text += '\n';
            return;
        case 'r':
            text += '\r';
            return;
        case 't':
            text += '\t';
            return;
        case 'b':
            text += '\b';
            return;
        case 'f':
            text += '\f';
            return;
        case 'u':
            return EscapedCharacter(text);
        default:
            // Steps back so that the error gives the position of the unknown character.
            --at_;
            Fail("an unknown escape");
        }
    }

    /// Decodes a \u escape. A character beyond U+FFFF is written as two of them, a surrogate pair.
    void EscapedCharacter(std::string& text) {
        std::u16string units(1, Unit());
        while (units.back() >= 0xD800 && units.back() < 0xDC00 && end_ - at_ >= 6 && at_[0] == '\\' && at_[1] == 'u') {
            at_ += 2;
            units += Unit();
        }
        text += ToUtf8(units);
    }

    char16_t Unit() {
        std::uint16_t unit = 0;
        // from_chars stops at the first character that is no hex digit, so the end pointer shows
        // whether all four were read: "12g4" stops after two.
        if (end_ - at_ < 4 || std::from_chars(at_, at_ + 4, unit, 16).ptr != at_ + 4) Fail("expected four hex digits");
        at_ += 4;
        return unit;
    }

    // Walks over the number to check the grammar, and leaves the conversion to from_chars, which
    // starts again at `from`. Without fraction and exponent the result is an integer, otherwise a
    // double, so 5 and 5.0 stay different types in the tree.
    Json Number() {
        const char* const from = at_;
        if (Peek() == '-') ++at_;
        if (!IsDigit(Peek())) Fail("expected a value");
        if (*at_ == '0' && at_ + 1 != end_ && IsDigit(at_[1])) Fail("a number starts with 0");
        SkipDigits();
        if (Peek() != '.' && Peek() != 'e' && Peek() != 'E') {
            long long whole = 0;
            // An integer beyond long long, such as 9223372036854775808, is not refused but falls
            // through and becomes a double.
            if (std::from_chars(from, at_, whole).ec == std::errc()) return whole;
        }
        if (Peek() == '.') {
            ++at_;
            if (!IsDigit(Peek())) Fail("expected a digit");
            SkipDigits();
        }
        if (Peek() == 'e' || Peek() == 'E') {
            ++at_;
            if (Peek() == '+' || Peek() == '-') ++at_;
            if (!IsDigit(Peek())) Fail("expected a digit");
            SkipDigits();
        }
        double number = 0;
        // 1e400 and 1e-400 both fail here; neither turns into infinity or zero.
        if (std::from_chars(from, at_, number).ec != std::errc()) Fail("a number too large or too small");
        return number;
    }

    void SkipDigits() {
        while (at_ != end_ && IsDigit(*at_)) ++at_;
    }

    const char* start_;
    const char* at_;
    const char* end_;
    int depth_ = 0;
    /// The members of all objects that are still open, outermost first.
    std::vector<Member> members_;
};

} // namespace

std::shared_ptr<const Json> ParseJson(std::string_view text) {
    return std::make_shared<const Json>(Parser(text).Whole());
}

} // namespace engine
