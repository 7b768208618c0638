#include "game/core/save/SaveFile.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "game/designdata/Localization.h"
#include "game/items/ItemFactory.h"
#include "game/items/ItemPlace.h"
#include "game/items/RoleStats.h"
#include "game/net/Cipher.h"
#include "game/net/NetSettings.h"
#include "game/records/GameNews.h"
#include "game/records/GlobalDefinition.h"
#include "game/records/Utils.h"

#include <algorithm>
#include <limits>

// How a saved game becomes a login reply and back.
//
// Both records name their fields alike. A field of the same type in both (the account's numbers and its
// name) is copied; any other is a text there, which holds the JSON of the field here. Reading starts from
// a new saved game, so that whatever an old record lacks has its value of a new game.

namespace game {
namespace {

using Reply = RegisterOrLoginResMessage;
using Text = std::optional<std::string>;

struct FieldPair {
    const Field* ofGame;
    const Field* ofReply;

    bool IsText() const { return &ofGame->type() != &ofReply->type(); }
};

const std::vector<FieldPair>& SharedFields() {
    static const std::vector<FieldPair> pairs = [] {
        std::vector<FieldPair> found;
        for (const Field& ofGame : GameProgressData::FieldsOf().fields)
            for (const Field& ofReply : Reply::FieldsOf().fields)
                if (ofGame.name == ofReply.name) found.push_back({&ofGame, &ofReply});
        return found;
    }();
    return pairs;
}

/// Returns whether every version of the save has this field. A save without it is damaged rather than old.
bool IsEssential(std::string_view field) {
    constexpr std::string_view essential[] = {"Roles",        "BagItems",         "StoryBagItems", "StorageItems",
                                              "MonsterDatas", "HaterDatas",       "DoorDatas",     "BoxDatas",
                                              "PropDatas",    "HolographicDatas", "BattleDatas",   "PropBarDatas"};
    return std::ranges::find(essential, field) != std::end(essential);
}

void ReadField(GameProgressData& savedGame, const Field& field, const Text& text) {
    if (!text && IsEssential(field.name)) throw JsonError(std::string(field.name) + " is missing");
    if (!text || text->find_first_not_of(" \t\r\n") == std::string::npos) return;
    try {
        field.type().read(field.at(&savedGame), *ParseJson(*text));
    } catch (const JsonError& error) {
        throw error.Within(field.name);
    }
}

template <class T> void PadTo(std::size_t size, std::vector<std::optional<T>>& slots) {
    if (slots.size() < size) slots.resize(size);
}

void CompleteRoles(GameProgressData& savedGame) {
    PadTo(MAX_ROLE, savedGame.Roles);
    PadTo(MAX_ROLE, savedGame.BagItems);
    PadTo(MAX_ROLE, savedGame.TalentProgress);
    PadTo(PROP_BAR_NUM, savedGame.PropBarDatas);
    for (int slot = 0; slot < MAX_ROLE; ++slot) {
        if (!savedGame.Roles[slot]) continue;
        RoleData& role = *savedGame.Roles[slot];
        TakeTalentDefaults(role);
        // A round of the battle lasts until the energy is spent.
        role.maxEnergyCnt = std::min(role.maxEnergyCnt, RoleData::kMostEnergy);
        if (!savedGame.TalentProgress[slot]) savedGame.TalentProgress[slot].emplace();
    }
}

/// A piece that was rolled to resist the grudge, which no opponent causes, resists burning instead, as new ones do.
void ReplaceAntiGrudge(BagItemData& item) {
    auto* equipment = dynamic_cast<EquipmentData*>(&item);
    if (!equipment) return;
    for (EquipAttributeValuePair& pair : equipment->EquipAttribB)
        if (pair.Attribute == EquipAttribute::AntiGrudge) pair.Attribute = EquipAttribute::AntiBurn;
}

/// Names and descriptions always follow the current tables, and a count is never outside the range of a stack.
void RefreshItems(GameProgressData& savedGame) {
    const auto refresh = [](BagItemData& item) {
        UpdateText(item);
        ReplaceAntiGrudge(item);
        ClampStackCount(item);
    };
    for (std::optional<BagData>& bag : savedGame.BagItems) {
        if (!bag) continue;
        for (const auto& item : WornBy(*bag))
            if (item) refresh(*item);
        ItemPlace(bag->tabs).ForEachItem(refresh);
    }
    ItemPlace(savedGame.StoryBagItems).ForEachItem(refresh);
    ItemPlace(savedGame.StorageItems.tabs).ForEachItem(refresh);
}

std::string FileName(int userID) {
    return NetSettings::Current().ServerFile(Format(Path_Save_Pattern, userID));
}

/// Returns nothing if there is no file or it can't be deciphered.
std::optional<std::string> ReadSave(const std::string& file) {
    const auto content = Files::Read(file);
    return content ? Encryptor::Decrypt(*content) : std::nullopt;
}

} // namespace

std::shared_ptr<Reply> ToRegisterOrLoginResMessage(const GameProgressData& savedGame) {
    auto record = std::make_shared<Reply>();
    try {
        for (const FieldPair& pair : SharedFields()) {
            void* to = pair.ofReply->at(record.get());
            const void* from = pair.ofGame->At(&savedGame);
            if (!pair.IsText()) {
                pair.ofGame->type().copy(to, from);
                continue;
            }
            JsonWriter writer;
            pair.ofGame->type().write(from, writer);
            *static_cast<Text*>(to) = writer.Take();
        }
        return record;
    } catch (const JsonError& error) {
        Log::Error("The saved game can't be written: {0}", std::string_view(error.what()));
        return nullptr;
    }
}

std::unique_ptr<GameProgressData> ReadSavedGame(const Reply& record) {
    auto savedGame = std::make_unique<GameProgressData>();
    for (const FieldPair& pair : SharedFields()) {
        const void* from = pair.ofReply->At(&record);
        if (pair.IsText())
            ReadField(*savedGame, *pair.ofGame, *static_cast<const Text*>(from));
        else
            pair.ofGame->type().copy(pair.ofGame->at(savedGame.get()), from);
    }
    return savedGame;
}

std::unique_ptr<GameProgressData> CreateWithRegisterOrLoginResMessage(const Reply* record) {
    if (!record) return nullptr;
    std::unique_ptr<GameProgressData> savedGame;
    try {
        savedGame = ReadSavedGame(*record);
    } catch (const JsonError& error) {
        Log::Error("The saved game can't be read: {0}", std::string_view(error.what()));
        return nullptr;
    }
    CompleteRoles(*savedGame);
    RefreshItems(*savedGame);
    return savedGame;
}

void TellSaveFailed() {
    News().Tip.Raise(LocalizationMgr::Get("TEXT_SAVEFAILED"));
}

/// Makes each save later than the one before, whatever the clock says: at a login the copy with the later time holds. A
/// clock that was ahead once would otherwise give every save the same time until the real time has caught up.
static void StampWithTime(GameProgressData& savedGame, int time) {
    constexpr int latest = std::numeric_limits<int>::max();
    savedGame.TimeStamp = std::max(std::min(savedGame.TimeStamp, latest - 1) + 1, time);
}

bool SaveToUserSaveFile(int userID, int time) {
    if (GameProgressData* savedGame = GameProgressData::Instance()) StampWithTime(*savedGame, time);
    return CopyToUserSaveFile(userID);
}

bool CopyToUserSaveFile(int userID) {
    const GameProgressData* savedGame = GameProgressData::Instance();
    if (!savedGame) return false;
    const auto record = ToRegisterOrLoginResMessage(*savedGame);
    const auto content = record ? Encryptor::Encrypt(ToJson(*record)) : std::nullopt;
    if (content && Files::Write(FileName(userID), *content, Files::ByteOrderMark)) return true;
    TellSaveFailed();
    return false;
}

static bool InstallSavedGame(const std::optional<std::string>& text) {
    if (!text) return false;
    GameProgressData::Install(CreateWithRegisterOrLoginResMessage(Reply::DeserializeFromString(*text).get()));
    return GameProgressData::Instance() != nullptr;
}

bool LoadFromUserSaveFile(int userID) {
    return InstallSavedGame(ReadSave(FileName(userID)));
}

static std::shared_ptr<Reply> ReadRecord(const std::string& file) {
    const auto text = ReadSave(file);
    return text ? Reply::DeserializeFromString(*text) : nullptr;
}

std::shared_ptr<Reply> LoadRegisterOrLoginResMessageFromUserSaveFile(int userID) {
    return ReadRecord(FileName(userID));
}

bool UserSaveFileExists(int userID) {
    return Files::Exists(FileName(userID));
}
void DeleteUserSaveFile(int userID) {
    Files::Delete(FileName(userID));
}

bool SetSaveFileAside(int userID) {
    if (!UserSaveFileExists(userID)) return true;
    const auto keptName = [&](int number) { return Format("{0}_kept_{1}", FileName(userID), number); };
    int number = 1;
    while (Files::Exists(keptName(number))) ++number;
    if (Files::Rename(FileName(userID), keptName(number))) return true;
    TellSaveFailed();
    return false;
}

bool FetchHostedSave(const Reply& account) {
    if (!NetSettings::Current().serverFolder.empty()) return true;
    const std::string name = FileName(account.UserID);
    std::error_code noFolder;
    for (const auto& folder : std::filesystem::directory_iterator(Files::Folder() / "OtherServers", noFolder)) {
        const std::string file = Format("OtherServers/{0}/{1}", folder.path().filename().string(), name);
        // Saves of other servers can't be deciphered with this one's key.
        const auto hosted = ReadRecord(file), own = ReadRecord(name);
        if (!hosted || hosted->Name != account.Name || (own && own->TimeStamp >= hosted->TimeStamp)) continue;
        // The hosted file stays, so that the next login tries again if this copy fails.
        if (!SetSaveFileAside(account.UserID)) return false;
        if (Files::Write(name, *Files::Read(file), Files::ByteOrderMark)) continue;
        TellSaveFailed();
        return false;
    }
    return true;
}

bool SaveToFile() {
    const GameProgressData* savedGame = GameProgressData::Instance();
    const auto record = savedGame ? ToRegisterOrLoginResMessage(*savedGame) : nullptr;
    return record && Files::Write(Path_Save, ToJson(*record), Files::OwnerOnly);
}

bool LoadFromFile() {
    return InstallSavedGame(Files::Read(Path_Save));
}

bool SaveFileExists() {
    return Files::Exists(Path_Save);
}

} // namespace game
