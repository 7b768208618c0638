/*
 * Fixes how texts are formatted, parsed, trimmed and converted between UTF-8 and UTF-16, mostly at
 * the edges where a simpler version would differ.
 */
#include "engine/base/Text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

TEST(Text, PlacesAreFilledOnceInAnyOrder) {
    // Inserted text is not searched again: {1} becomes "{0}", which stays as it is.
    EXPECT_EQ(Format("{1}: {0}, {1}!", 5, "{0}"), "{0}: 5, {0}!");
    // Places without an argument and stray braces are kept.
    EXPECT_EQ(Format("{0} {2} {x {"), "{0} {2} {x {");
    EXPECT_EQ(Format("{0} {2} {x {", 2.50f), "2.5 {2} {x {");
}

TEST(Text, FloatsAreShownWithUpToSevenDigits) {
    // Digits beyond the seventh are rounded away. From eight digits before the point on, an
    // exponent is used.
    const std::pair<float, const char*> cases[] = {
        {5, "5"},
        {0.1f, "0.1"},
        {1 / 3.0f, "0.3333333"},
        {1234567.8f, "1234568"},
        {-0.0f, "0"},
        {12345678, "1.234568E+07"},
        {0.00001f, "1E-05"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(ToText(value), text);
}

TEST(Text, NumbersAreReadWhole) {
    EXPECT_EQ(ParseNumber<int>(" +12\n"), 12);
    EXPECT_EQ(ParseNumber<int>("-12"), -12);
    EXPECT_EQ(ParseNumber<float>("2.5"), 2.5f);
    // Parts of a text do not count: "1x" is no number, not 1.
    for (const char* text : {"", "+", "+-1", "1x", "1 2", "2.5", "3000000000"})
        EXPECT_EQ(ParseNumber<int>(text), std::nullopt) << text;
    for (const char* text : {"nan", "inf", "1e99", "1,5"}) EXPECT_EQ(ParseNumber<float>(text), std::nullopt) << text;
}

TEST(Text, TrimmingKnowsAllWhiteSpace) {
    EXPECT_EQ(Trim("\u3000\u00A0\t a\u2003b \r\n\u2029"), "a\u2003b");
    EXPECT_EQ(Trim(" \u3000"), "");
}

TEST(Text, Utf16AndBack) {
    const std::string text = "aé铁😀";
    EXPECT_EQ(ToUtf16(text), u"aé铁😀");
    EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
    // The emoji takes two UTF-16 units, the other three characters one each.
    EXPECT_EQ(Utf16Length(text), 5u);
    // The literal is split because "b" would otherwise be read as another hex digit. Each lone
    // surrogate becomes U+FFFD.
    EXPECT_EQ(ToUtf8(u"a\xD83D"
                     u"b\xDE00"),
              "a\uFFFDb\uFFFD");
    // Broken, overlong and surrogate bytes.
    EXPECT_EQ(ToUtf16("a\xE9\x93|\xC0\x80|\xED\xA0\x80"), u"a\uFFFD\uFFFD|\uFFFD\uFFFD|\uFFFD\uFFFD\uFFFD");
}
