#include "benchmarks/common/Limits.h"
#include "engine/base/Crypto.h"
#include "engine/base/Fields.h"

// Writing and reading a full saved game the way the game does it: 700 items as a JSON text, that text as
// a member of another JSON text, ciphered, as Base64. Both must take much less than a frame of 22 ms.

using namespace engine;

namespace {

struct Attribute {
    int kind = 3;
    int value = 1250;
    FIELDS(Attribute, kind, value)
};

struct Item {
    int ID = 50031;
    int enumType = 7;
    bool stackable = false;
    int num = 1;
    std::optional<std::string> name = "锋利的铁剑";
    std::optional<std::string> tips = "一把\"锋利\"的剑，\n攻击力很高。可以在强化台上强化，也可以精炼。";
    float chance = 0.35f;
    int enumSubType = 12;
    bool isNew = true;
    int quality = 3;
    int improvedLevel = 2;
    int suitID = 4;
    std::vector<Attribute> basic = std::vector<Attribute>(6);
    std::vector<Attribute> added = std::vector<Attribute>(4);
    std::string AvatarPath = "Avatar/Male/Weapon/IronSword/";
    bool purified = false;
    FIELDS(Item, ID, enumType, stackable, num, name, tips, chance, enumSubType, isNew, quality, improvedLevel, suitID,
           basic, added, AvatarPath, purified)
};

struct Save {
    int UserID = 5;
    std::string BagItems;
    FIELDS(Save, UserID, BagItems)
};

using Items = std::vector<std::shared_ptr<Item>>;
const std::string key = "0123456789abcdef";

std::string WriteSave(const Items& items) {
    const Save save{5, ToJson(items)};
    return ToBase64(*EncryptAes(ToJson(save), key, key));
}

Items ReadSave(const std::string& text) {
    Save save;
    FromJson(*DecryptAes(*FromBase64(text), key, key), save);
    Items items;
    FromJson(save.BagItems, items);
    return items;
}

Items FullBags() {
    Items items(700);
    for (auto& item : items) item = std::make_shared<Item>();
    return items;
}

void WriteFullBags(benchmark::State& state) {
    const Items items = FullBags();
    for (auto _ : state) benchmark::DoNotOptimize(WriteSave(items));
    AtMostMilliseconds(state, 22);
}
BENCHMARK(WriteFullBags);

void ReadFullBags(benchmark::State& state) {
    const std::string text = WriteSave(FullBags());
    for (auto _ : state) benchmark::DoNotOptimize(ReadSave(text));
    AtMostMilliseconds(state, 22);
}
BENCHMARK(ReadFullBags);

} // namespace
