/*
 * Bytes and Sheet put together the parts of a table file, and MakeFile joins them with a header
 * and a list of places. Made holds the values that a test may falsify, and its defaults give a
 * valid file. Both tests open the result with the one shared reader and then look at the static
 * rows of the sheets. A file that is refused must leave the rows of the last good one untouched,
 * so the second test opens a good one first.
 */
#include "game/designdata/CBinaryDesignDataReader.h"

#include <gmock/gmock.h>

// Reads a table file that is built byte by byte: both key types, all six column types, unsorted keys, padding after the
// index and after a row, and an unknown sheet. Then reads corrupted versions of it.

namespace game {
namespace {

using testing::ElementsAre;
using testing::Optional;

class Bytes {
public:
    // Copies the number as it lies in memory, so its type decides the width: char(1) adds one
    // byte, std::uint16_t(2) two and a plain 0 four.
    template <class T> Bytes& Add(T number) {
        bytes_.append(reinterpret_cast<const char*>(&number), sizeof number);
        return *this;
    }
    // Writes the number of 16-bit units and then the units, with no end mark. Two Chinese
    // characters from the tests take 2 + 4 = 6 bytes.
    Bytes& Text(std::u16string_view text) {
        Add(std::uint16_t(text.size()));
        for (const char16_t unit : text) Add(unit);
        return *this;
    }
    Bytes& Append(const Bytes& other) {
        bytes_ += other.bytes_;
        return *this;
    }
    int Size() const { return int(bytes_.size()); }
    const std::string& All() const { return bytes_; }

private:
    std::string bytes_;
};

// The key stands in the index, while the columns repeat it as their first value. The two are built
// separately, so a test can change one without the other.
struct Row {
    Bytes key;
    Bytes columns;
};

// Writes the number of rows, the size of the index, the index and then the rows. An index entry is
// a key and the row's size in 16 bits; there are no places, so a row is found by adding up the
// sizes before it. Both count and indexSize can contradict the real content.
Bytes Sheet(const std::vector<Row>& rows, int count, int spare = 0, std::optional<int> indexSize = {}) {
    Bytes index, packed;
    for (const Row& row : rows) {
        index.Append(row.key).Add(std::uint16_t(row.columns.Size()));
        packed.Append(row.columns);
    }
    // The padding counts as part of the index: three int keys and 5 spare bytes give 3 * 6 + 5 =
    // 23. A reader has to go by that size to find the first row.
    for (int i = 0; i < spare; ++i) index.Add(char('?'));
    return Bytes().Add(count).Add(indexSize.value_or(index.Size())).Append(index).Append(packed);
}

// One field changed gives one kind of damage. For skillPlace, 0 means the true place, and an empty
// skillIndexSize means the true size.
struct Made {
    std::string_view magic = "DDBL";
    int version = 1;
    int secondKey = 10;
    int skillCount = 3;
    int skillPlace = 0;
    int lostAtEnd = 0;
    std::optional<int> skillIndexSize;
};

std::string MakeFile(const Made& made) {
    // The byte after the name tells whether a list follows. Row 30 has a list of two, 0 and 1, and
    // then the count 2; the second row has no list, so 5 comes at once, and bytes nobody asks for
    // follow; row 20 has a list of length 0, which is not the same as none.
    const Bytes skills = Sheet(
        {
            {Bytes().Add(30), Bytes().Add(30).Text(u"连踢").Add(char(1)).Add(std::uint16_t(2)).Add(0).Add(1).Add(2)},
            {Bytes().Add(made.secondKey), Bytes().Add(10).Text(u"").Add(char(0)).Add(5).Text(u"more than asked for")},
            {Bytes().Add(20), Bytes().Add(20).Text(u"a").Add(char(1)).Add(std::uint16_t(0)).Add(-7)},
        },
        made.skillCount, 5, made.skillIndexSize);
    // The byte -1 stands in two columns of different types: one has to give -1 and the other 255.
    const Bytes tricks = Sheet({{Bytes().Add(1), Bytes()
                                                     .Add(1)
                                                     .Text(u"")
                                                     .Add(char(-1))
                                                     .Add(char(2))
                                                     .Add(char(-128))
                                                     .Text(u"-1")
                                                     .Add(char(0))
                                                     .Add(char(3))
                                                     .Add(char(-1))
                                                     .Add(9)}},
                               1);
    const Bytes hunger = Sheet({{Bytes().Text(u"饿"), Bytes().Text(u"饿").Text(u"").Add(2.5f)}}, 1);
    // A row count of -1 would be an error if it were read. The name differs from a known sheet
    // only in the case of one letter, so names have to match exactly and other sheets are passed
    // over.
    const Bytes unknown = Bytes().Add(-1);

    const std::pair<std::u16string_view, const Bytes&> sheets[] = {{u"Hunger_Hunger", hunger},
                                                                   {u"Hunger_hunger", unknown},
                                                                   {u"SpecificSkill_SpecificSkill", tricks},
                                                                   {u"Skill_Monster", skills}};
    Bytes file;
    for (const char letter : made.magic) file.Add(letter);
    file.Add(made.version).Text(u"by hand").Add(int(std::size(sheets)));
    int place = file.Size();
    // The first sheet begins behind the list of names. An entry takes 4 bytes for the place, 2 for
    // the length and 2 for each letter, so Hunger_Hunger with 13 letters needs 6 + 26 = 32.
    for (const auto& [name, sheet] : sheets) place += 6 + 2 * int(name.size());
    for (const auto& [name, sheet] : sheets) {
        const bool skill = name == u"Skill_Monster";
        // Falsifies the place of this sheet alone. The running place isn't affected, so the other
        // entries stay right.
        file.Add(skill && made.skillPlace ? made.skillPlace : place).Text(name);
        place += sheet.Size();
    }
    for (const auto& [name, sheet] : sheets) file.Append(sheet);
    // Skill_Monster is the last sheet, so a single lost byte already damages its last row.
    return file.All().substr(0, file.All().size() - made.lostAtEnd);
}

TEST(TableFile, GivesRowsByKeyAndInOrder) {
    ASSERT_EQ(CBinaryDesignDataReader::Inst().Open(MakeFile({})).outcome, OpenResult::Opened);

    std::vector<int> keys;
    Skill_Monster::Foreach([&](int key, const Skill_Monster& row) {
        keys.push_back(key);
        // GetData gives the very row that Foreach shows, not a copy.
        EXPECT_EQ(&row, Skill_Monster::GetData(key));
    });
    // The order of the file, not of the keys.
    EXPECT_THAT(keys, ElementsAre(30, 10, 20));
    EXPECT_EQ(Skill_Monster::GetDataCount(), 3);
    EXPECT_EQ(Skill_Monster::GetData(11), nullptr);

    EXPECT_EQ(Skill_Monster::GetData(30)->MovieClipName, "连踢");
    EXPECT_THAT(Skill_Monster::GetData(30)->KeyList, Optional(ElementsAre(0, 1)));
    EXPECT_EQ(Skill_Monster::GetData(10)->KeyList, std::nullopt);
    EXPECT_EQ(Skill_Monster::GetData(10)->AttackCount, 5);
    EXPECT_THAT(Skill_Monster::GetData(20)->KeyList, Optional(ElementsAre()));
    EXPECT_EQ(Skill_Monster::GetData(20)->AttackCount, -7);

    const SpecificSkill_SpecificSkill& trick = *SpecificSkill_SpecificSkill::GetData(1);
    EXPECT_EQ(trick.TriggerboutTimeType, -1);
    EXPECT_EQ(trick.TriggerboutNum, -128);
    EXPECT_EQ(trick.SpecialSkillmappingType, 255);
    EXPECT_EQ(trick.MappingID, 9);

    EXPECT_EQ(Hunger_Hunger::GetData("饿")->Value, 2.5f);
    EXPECT_FALSE(Hunger_Hunger::Exists("饱"));

    Skill_Monster::Release();
    EXPECT_EQ(Skill_Monster::GetDataCount(), 0);
}

TEST(TableFile, IsRefusedWhereItIsBroken) {
    ASSERT_EQ(CBinaryDesignDataReader::Inst().Open(MakeFile({})).outcome, OpenResult::Opened);
    // Kept as a pointer, so the comparison in the loop notices if a refused file replaced the
    // rows, even with equal content.
    const Skill_Monster* before = Skill_Monster::GetData(30);
    const struct {
        const char* what;
        // Rejected means that the start of the file doesn't fit, and Broken that its content
        // contradicts itself. The negative index size comes with 0 rows, so that no row can fail
        // first. The last case keeps 20 bytes, which end within the 28 bytes before the list of
        // sheets.
        Made made;
        OpenResult::Outcome outcome;
    } cases[] = {
        {"another kind of file", {.magic = "DDBl"}, OpenResult::Rejected},
        {"another version", {.version = 2}, OpenResult::Rejected},
        {"a key twice", {.secondKey = 30}, OpenResult::Broken},
        {"fewer than no rows", {.skillCount = -1}, OpenResult::Broken},
        {"more rows than there are", {.skillCount = 4}, OpenResult::Broken},
        {"a number of rows to run out of memory", {.skillCount = 0x7fffffff}, OpenResult::Broken},
        {"an index of negative size", {.skillCount = 0, .skillIndexSize = -4}, OpenResult::Broken},
        {"a sheet behind the end", {.skillPlace = 1 << 20}, OpenResult::Broken},
        {"a sheet before the start", {.skillPlace = -8}, OpenResult::Broken},
        {"the last row cut off", {.lostAtEnd = 1}, OpenResult::Broken},
        {"nothing but the start", {.lostAtEnd = int(MakeFile({}).size()) - 20}, OpenResult::Broken},
    };
    for (const auto& c : cases) {
        const OpenResult result = CBinaryDesignDataReader::Inst().Open(MakeFile(c.made));
        EXPECT_EQ(result.outcome, c.outcome) << c.what;
        EXPECT_FALSE(result.problem.empty()) << c.what;
        EXPECT_EQ(Skill_Monster::GetData(30), before) << c.what;
    }
}

} // namespace
} // namespace game
