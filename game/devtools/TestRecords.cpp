/*
 * Creates test records by the class name in their JSON and passes their reading and writing to the
 * shared-pointer field type.
 */
#include "game/devtools/TestRecords.h"

namespace game::testrecords {

std::shared_ptr<TestBase> TestBase::MakeFrom(const Json& from) {
    const Json* type = JsonMember(from, "type");
    if (!type) throw JsonError("the member \"type\" is missing");
    const std::string& name = JsonString(*type);
    // The names are matched literally, so a new class of the family needs its own line here, or
    // its name ends in the throw.
    if (name == "TestBase") return std::make_shared<TestBase>();
    if (name == "TestInheritedA") return std::make_shared<TestInheritedA>();
    if (name == "TestInheritedB") return std::make_shared<TestInheritedB>();
    throw JsonError("not implemented: " + name);
}

std::shared_ptr<TestBase> TestBaseSerializer::ReadJson(const Json& from) {
    std::shared_ptr<TestBase> record;
    TypeOf<decltype(record)>().read(&record, from);
    return record;
}

void TestBaseSerializer::WriteJson(JsonWriter& writer, const std::shared_ptr<TestBase>& value) {
    TypeOf<std::shared_ptr<TestBase>>().write(&value, writer);
}

} // namespace game::testrecords
