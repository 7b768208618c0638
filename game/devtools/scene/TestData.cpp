// The scripts of the scene TestData, which try out serialisation.

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/ReplaceAll.h"
#include "engine/ui/Button.h"
#include "game/core/screens/CommonTool.h"
#include "game/devtools/TestRecords.h"
#include "game/records/Floor.h"

#include <nlohmann/json.hpp>

#include <cstdio>

namespace game {

/// Reads a lenient text that sets only A, and logs B, which keeps its default.
class JsonTest final : public Component {
public:
    FIELDS(JsonTest)

    static bool Save(const std::string& s, const std::string& filename) { return Files::Write(filename, s); }

    /// Leaves `s` empty if the file can't be read.
    static bool Load(const std::string& filename, std::string& s) {
        const auto content = Files::Read(filename);
        s = content.value_or("");
        return content.has_value();
    }

    void OnStarted() override {
        testrecords::TestData data;
        // The game's parser takes double quotes only.
        FromJson(ReplaceAll("{\n'A': 2\n}", "'", "\""), data);
        Log::Info("{0}", data.B);
    }
};

class TestLevelData final : public Component {
public:
    FIELDS(TestLevelData, modelButton, serializationButton)

    static void TestModelGen() { CommonTool::CreateCube(glm::vec3(0), {2, 2, 1}, glm::quat(1, 0, 0, 0)); }

    /// Logs a level before and after a round trip through a binary file.
    static void TestLevelDataSerialization() {
        Log::Info("Start");
        const DoorParam door;
        LogBothForms(door);
        const LevelData level{.cellSizeX = 4, .cellSizeY = 5, .theme = 1, .doorParams = {door}};
        LogBothForms(level);
        Log::Info("{0}", ThroughTemporaryFile(level).ToString());
    }

    void OnCreated() override {
        modelButton->clicked.Add(*this, TestModelGen);
        serializationButton->clicked.Add(*this, TestLevelDataSerialization);
    }

private:
    template <class Record> static void LogBothForms(const Record& record) {
        Log::Info("{0}", record.ToString());
        Log::Info("{0}", ToJson(record));
    }

    /// The binary form is CBOR. The file is deleted when it is closed.
    static LevelData ThroughTemporaryFile(const LevelData& level) {
        const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::tmpfile(), std::fclose);
        const std::vector<std::uint8_t> bytes = Json::to_cbor(*ParseJson(ToJson(level)));
        if (!file || std::fwrite(bytes.data(), 1, bytes.size(), file.get()) != bytes.size())
            throw std::runtime_error("The temporary folder can't be written to");
        std::rewind(file.get());
        LevelData read;
        FromJson(JsonText(Json::from_cbor(file.get())), read);
        return read;
    }

    Ref<Button> modelButton, serializationButton;
};

/// An empty component.
class LevelGenerator final : public Component {
public:
    FIELDS(LevelGenerator)
};

REGISTER_COMPONENTS(JsonTest, TestLevelData, LevelGenerator)

} // namespace game
