/*
 * Checks that a JSON record becomes an object of the class its type field names: null gives a null
 * pointer, while an unknown or missing type throws JsonError.
 */
#include "game/devtools/TestRecords.h"

#include <gtest/gtest.h>

namespace game::testrecords {
namespace {

TEST(TestRecords, AreReadAsTheClassThatTheirTypeNames) {
    const auto read = [](const char* text) { return TestBaseSerializer::ReadJson(*ParseJson(text)); };
    const auto record = std::dynamic_pointer_cast<TestInheritedB>(read(R"({"type":"TestInheritedB","B":"b"})"));
    ASSERT_TRUE(record);
    EXPECT_EQ(record->B, "b");
    EXPECT_FALSE(read("null"));
    EXPECT_THROW(read(R"({"type":"TestInheritedC"})"), JsonError);
    EXPECT_THROW(read("{}"), JsonError);
}

} // namespace
} // namespace game::testrecords
