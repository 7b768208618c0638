/*
 * Exercises the field lists that drive JSON writing, reading, comparison, copying and the
 * remapping of references. The first records cover plain values, containers and inheritance, and
 * their defaults double as expected output. The later ones cover references, which are found by
 * name on reading and left out on writing, and pointers whose class is chosen from the JSON.
 * Reading merges into an existing object, so the tests depend on what it held before.
 */
#include "engine/base/Fields.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Gold follows Iron and is 4. A plain field is written as that number, while a map key is written
// as the name.
enum class Metal { Iron = 3, Gold };
ENUM_NAMES(Metal, Iron, Gold)

struct Size {
    float width = 1;
    float height = 2.5f;
    FIELDS(Size, width, height)
};

struct Root {
    int ID = 7;
    std::optional<std::string> Name;
    FIELDS(Root, ID, Name)
};

struct Chest : Root {
    bool open = true;
    Metal metal = Metal::Gold;
    std::string text = "a\"b\n铁";
    // The inner braces make one default Size, so the list is not empty.
    std::vector<Size> sizes{{}};
    std::array<std::array<int, 2>, 2> grid{{{1, 2}, {3, 4}}};
    std::map<Metal, int> counts{{Metal::Iron, 1}, {Metal::Gold, 2}};
    std::optional<Size> lid;
    std::shared_ptr<Size> lock;
    FIELDS_AFTER(Root, Chest, open, metal, text, sizes, grid, counts, lid, lock)
};

} // namespace

TEST(Fields, OwnFieldsAreWrittenBeforeThoseOfTheBase) {
    EXPECT_EQ(ToJson(Chest{}), R"({"open":true,"metal":4,"text":"a\"b\n铁","sizes":[{"width":1.0,"height":2.5}],)"
                               R"("grid":[[1,2],[3,4]],"counts":{"Iron":1,"Gold":2},"lid":null,"lock":null,)"
                               R"("ID":7,"Name":null})");
}

TEST(Fields, ReadingTakesWhatIsThereAndKeepsTheRest) {
    Chest chest;
    // Keys match regardless of case, numbers may come as text, and unknown keys are skipped. The
    // grid and the map are merged: [[9]] replaces one cell of four, and Iron keeps its count of 1.
    FromJson(R"({"id":"12","Unknown":[{}],"Name":"铁","metal":"Iron","sizes":[{"height":5},null],"grid":[[9]],
                 "counts":{"Gold":7},"lid":{"width":3},"lock":{}})",
             chest);
    Chest expected;
    expected.ID = 12;
    expected.Name = "铁";
    expected.metal = Metal::Iron;
    // The first entry gives only a height, so width stays 1. The null entry becomes a default
    // Size.
    expected.sizes = {{1, 5}, {}};
    expected.grid[0][0] = 9;
    expected.counts[Metal::Gold] = 7;
    expected.lid = Size{3};
    expected.lock = std::make_shared<Size>();
    EXPECT_TRUE(EqualFields(chest, expected)) << ToJson(chest);
    // The two locks are separate objects that compared equal above, so pointers are compared by
    // the fields of what they point to.
    expected.lock->width = 2;
    EXPECT_FALSE(EqualFields(chest, expected));
}

TEST(Fields, WrongValuesAreErrorsThatSayWhere) {
    // Each message begins with the path to the bad value, where list positions count from 0:
    // "sizes.1.width" is in the second entry. 3000000000 exceeds the largest int, 2147483647, and
    // 1e39 the largest float, about 3.4e38.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"ID":null})", "ID: expected a whole number, found null"},
        {R"({"ID":5.5})", "ID: expected a whole number, found 5.5"},
        {R"({"ID":3000000000})", "ID: expected a number that fits, found 3000000000"},
        {R"({"open":1})", "open: expected true or false, found 1"},
        {R"({"text":[]})", "text: expected a text, found []"},
        {R"({"metal":"Tin"})", "metal: expected a whole number or a name that is known here, found \"Tin\""},
        {R"({"sizes":[{},{"width":"a"}]})", "sizes.1.width: expected a number, found \"a\""},
        {R"({"lid":{"width":1e39}})", "lid.width: expected a number that fits, found 1e+39"},
        {R"({"grid":[[1,2,3]]})", "grid.0: expected at most 2 values, found 3"},
        {R"({"counts":{"Tin":1}})", "counts: \"Tin\" is no key of this map"},
        {R"([])", "expected an object, found []"},
    };
    for (const auto& [text, problem] : cases) {
        Chest chest;
        try {
            FromJson(text, chest);
            // Reached only if the bad text was accepted.
            ADD_FAILURE() << text;
        } catch (const JsonError& error) {
            EXPECT_THAT(error.what(), testing::StartsWith(problem));
        }
    }
}

namespace {

struct Thing : Tracked {
    int weight = 0;
};

struct Holder : Tracked {
    Ref<Thing> one;
    std::vector<Ref<Thing>> many;
    std::optional<Ref<Holder>> inner;
    int number = 5;
    FIELDS(Holder, one, many, inner, number)
};

struct Animal {
    int legs = 4;
    virtual ~Animal() = default;
    // Virtual so that an object held by an Animal pointer can be written with the fields of its
    // real class.
    virtual const RecordType& DynamicFields() const { return FieldsOf(); }
    static std::shared_ptr<Animal> MakeFrom(const Json& from);
    FIELDS(Animal, legs)
};

struct Bird : Animal {
    float span = 1;
    FIELDS_AFTER(Animal, Bird, span)
};

std::shared_ptr<Animal> Animal::MakeFrom(const Json& from) {
    // Tested before "legs", because the JSON of a Bird can have both. With neither member the
    // result is null.
    if (JsonMember(from, "span")) return std::make_shared<Bird>();
    return JsonMember(from, "legs") ? std::make_shared<Animal>() : nullptr;
}

} // namespace

TEST(Fields, RefsFollowTheirTargetsIntoACopyAndAreNeverWritten) {
    Thing original, copy, outside;
    Holder source, holder;
    source.one = &original;
    // One target that has a copy, one that has none, and a null: only the first may change.
    source.many = {&outside, &original, nullptr};
    Remapping copies;
    copies.Add(original, copy);
    // The copied refs still point at the original. The remapping that follows turns those with an
    // entry in copies towards their counterparts.
    CopyRecord(Holder::FieldsOf(), &holder, &source);
    RemapRecord(Holder::FieldsOf(), &holder, copies);
    EXPECT_EQ(holder.one, &copy);
    EXPECT_THAT(holder.many, testing::ElementsAre(&outside, &copy, nullptr));
    EXPECT_EQ(ToJson(holder), R"({"number":5})");
}

TEST(Fields, RefsAreReadByTheNamesOfTheTree) {
    // No call receives the finder. Names are resolved because it exists while FromJson runs.
    struct Finder : RefFinder {
        Thing thing;
        Tracked* Find(const Json& name, bool (*wanted)(const Tracked&)) override {
            // The name alone is not enough: the caller's test must accept the object too, which
            // keeps a Ref from getting a target of the wrong type.
            return JsonString(name) == "Lamp" && wanted(thing) ? &thing : nullptr;
        }
    };
    Holder holder;
    const char* text = R"({"one":"Lamp","many":["Lamp","Door"],"inner":"Lamp"})";
    FromJson(text, holder);
    // Without a finder the name leads nowhere, which gives null and no error.
    EXPECT_EQ(holder.one, nullptr);
    Finder finder;
    FromJson(text, holder);
    EXPECT_EQ(holder.one, &finder.thing);
    EXPECT_THAT(holder.many, testing::ElementsAre(&finder.thing, nullptr));
    // The optional is filled, but its Ref wants a Holder and "Lamp" is a Thing, so the Ref stays
    // null.
    EXPECT_EQ(*holder.inner, nullptr);
}

TEST(Fields, APointerHoldsTheClassThatTheJsonNames) {
    const std::string text = R"([{"span":2.5,"legs":2},{"legs":4},null])";
    std::vector<std::shared_ptr<Animal>> animals;
    FromJson(text, animals);
    EXPECT_EQ(ToJson(animals), text);
    // An empty object names no class, so MakeFrom returns null and the Bird that was in this place
    // is gone.
    FromJson(R"([{}])", animals);
    EXPECT_EQ(animals[0], nullptr);
    // For this JSON MakeFrom would choose a plain Animal. A pointer declared for Bird still gets a
    // Bird, with its default span.
    std::shared_ptr<Bird> bird;
    FromJson(R"({"legs":2})", bird);
    EXPECT_EQ(ToJson(*bird), R"({"span":1.0,"legs":2})");
}
