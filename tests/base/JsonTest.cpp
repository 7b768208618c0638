/*
 * Pins down the JSON reader and writer: what is accepted, how it is written back, and which texts
 * throw. The reader is strict, and the writer keeps whole and real numbers apart.
 */
#include "engine/base/Json.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

using namespace engine;
using namespace std::literals;

TEST(Json, TextsComeBackInCompactForm) {
    // -2.5e1 comes back as -25.0 and so stays a real number. A surrogate pair becomes one
    // character, and half a pair becomes U+FFFD.
    const std::pair<std::string, const char*> cases[] = {
        {" { \"b\" : [ 1 , -2.5e1, true ] ,\r\n\t\"a\" : { } } ", R"({"b":[1,-25.0,true],"a":{}})"},
        {R"("\u94c1\ud83d\ude00\/\n\"\\ \ud83d!")", "\"铁😀/\\n\\\"\\\\ \uFFFD!\""},
        {"[]", "[]"},
        {"null", "null"},
        {"-9223372036854775808", "-9223372036854775808"},
        {"0", "0"},
    };
    for (const auto& [text, compact] : cases) EXPECT_EQ(JsonText(*ParseJson(text)), compact);
}

TEST(Json, BrokenTextsAreErrors) {
    // Nesting this deep must end in an error and not exhaust the call stack.
    const std::string deep(100000, '[');
    const std::string_view cases[] = {"",        deep,     "\"a\0\""sv, "\"a",     "\"\\",  "\"\\u12",
                                      "\"\\x\"", "\"\n\"", "{\"a\":1",  "{\"a\"}", "{a:1}", "{\"a\":1,}",
                                      "[1,]",    "[1 2]",  "1 2",       "01",      "1.",    ".5",
                                      "-",       "+1",     "1e",        "1e999",   "nul",   "NaN"};
    for (const std::string_view text : cases) EXPECT_THROW(ParseJson(text), JsonError) << text.substr(0, 20);
}

TEST(Json, NumbersAreWrittenWithTheFewestDigitsThatReadBack) {
    JsonWriter writer;
    writer.BeginArray();
    // The shortest digits depend on the type: a third needs eight as a float.
    for (const float value : {5.0f, 0.1f, 1 / 3.0f, 1e20f, -0.0f}) writer.Float(value);
    writer.Double(0.1);
    writer.Int(-7);
    writer.EndArray();
    EXPECT_EQ(writer.Take(), "[5.0,0.1,0.33333334,1e+20,-0.0,0.1,-7]");
    // JSON has no way to write infinity.
    EXPECT_THROW(writer.Float(INFINITY), JsonError);
}
