#pragma once

#include "game/records/Avatar.h"
#include "game/records/GlobalDefinition.h"

#include <array>

// Records to try the JSON reader and writer on: a family of classes, nested records, and a grid of pointers.

namespace game::testrecords {

struct TestBase {
    std::string type = "TestBase";

    virtual ~TestBase() = default;
    virtual const RecordType& DynamicFields() const { return FieldsOf(); }
    /// Returns an empty record of the class that "type" names. Throws JsonError for a missing or unknown one.
    static std::shared_ptr<TestBase> MakeFrom(const Json& from);

    FIELDS(TestBase, type)
};

struct TestInheritedA : TestBase {
    TestInheritedA() { type = A; }
    std::string A = "TestInheritedA";
    FIELDS_AFTER(TestBase, TestInheritedA, A)
};

struct TestInheritedB : TestBase {
    TestInheritedB() { type = B; }
    std::string B = "TestInheritedB";
    FIELDS_AFTER(TestBase, TestInheritedB, B)
};

/// Reads and writes a record whose class only its JSON says.
struct TestBaseSerializer {
    template <class T> static constexpr bool CanConvert() { return std::is_same_v<T, TestBase>; }
    /// Returns null for a JSON null. Throws JsonError.
    static std::shared_ptr<TestBase> ReadJson(const Json& from);
    static void WriteJson(JsonWriter& writer, const std::shared_ptr<TestBase>& value);
};

struct TestBagTabData {
    std::array<std::array<std::shared_ptr<TestBase>, 6>, 4> grids;
    FIELDS(TestBagTabData, grids)
};

struct TestBagData {
    TestInheritedA ia;
    TestInheritedB ib;
    std::vector<TestBagTabData> tabs = std::vector<TestBagTabData>(1);
    FIELDS(TestBagData, ia, ib, tabs)
};

struct Other {
    int I = 0;
    FIELDS(Other, I)
};

struct Data {
    Other other;
    TestInheritedA ia;
    TestInheritedB ib;
    std::vector<std::shared_ptr<TestBase>> list;
    FIELDS(Data, other, ia, ib, list)
};

struct TestData {
    int A = 1;
    int B = 1;
    FIELDS(TestData, A, B)
};

/// The fields of RoleData, but without a look and without the values of talents.
struct RoleDataTest {
    int ID = 0;
    bool isAlive = true;
    AvatarGender gender = AvatarGender::FEMALE;
    AvatarProfession profession = AvatarProfession::BALANCER;
    std::optional<AvatarAttachmentAttributes> avatarData;
    std::string curScene = Scene_Main;
    int curFloor = -1;
    int maxFloor = 0;
    int curLevel = 1;
    int curExp = 0;
    int curHP = 0;
    int maxEnergyCnt = 0;
    float posX = 0;
    float posY = 0;
    float posZ = 0;
    int battlePower = 0;
    int hunger = 0;
    int mapIdx = 0;

    FIELDS(RoleDataTest, ID, isAlive, gender, profession, avatarData, curScene, curFloor, maxFloor, curLevel, curExp,
           curHP, maxEnergyCnt, posX, posY, posZ, battlePower, hunger, mapIdx)
};

} // namespace game::testrecords
