/*
 * Copies the talent table into a map on first use and answers value look-ups from it. The three
 * GetValue() forms build on each other: the role in play leads to its slot, the slot to a
 * profession and a reached level, and these to one number in the map. A link that is not found on
 * the way ends in kNoValue.
 */
#include "game/items/Talents.h"

#include "game/designdata/rows/PlayerRows.h"
#include "game/records/GameProgressData.h"

namespace game {

constexpr int kNoValue = -1;

TalentDataManager& TalentDataManager::Instance() {
    static TalentDataManager manager;
    return manager;
}

const std::map<int, TalentData>& TalentDataManager::TalentDataDict() {
    // An empty map is the sign that nothing has been loaded yet.
    if (talents_.empty()) LoadTalentTable();
    return talents_;
}

void TalentDataManager::LoadTalentTable() {
    talents_.clear();
    for (int number = 0; number < int(TalentType::TT_MAX); ++number) {
        const Talent_Talent* row = Talent_Talent::GetData(number);
        // Numbers without a row are left out of the map, so its keys may have gaps.
        if (!row) continue;
        TalentData& talent = talents_[number];
        talent.Name = row->Name;
        talent.Desc = row->Desc;
        talent.UpDesc = row->UpDesc;
        talent.category = TalentCategory(row->Type);
        talent.Percent = row->Percent == 1;
        talent.TalentPointNum = row->TalentPointNum.value_or(std::vector<int>());

        // The columns get consecutive profession IDs from BALANCER_ID upward, so their order in
        // the list below must match the numbering of AvatarProfessionID.
        int professionID = int(AvatarProfessionID::BALANCER_ID);
        for (const IntList* values :
             {&row->Balancer, &row->Attacker, &row->Defender, &row->Indignant, &row->Luckydog, &row->Collector})
            talent.Values[professionID++] = values->value_or(std::vector<int>());
    }
}

int TalentDataManager::GetValue(TalentType talent, int professionID, int level) {
    const auto found = TalentDataDict().find(int(talent));
    if (found == TalentDataDict().end()) return kNoValue;
    const auto values = found->second.Values.find(professionID);
    if (values == found->second.Values.end()) return kNoValue;
    // Levels index the list from 0: with 5 values, levels 0 to 4 are valid and 5 gives kNoValue.
    if (level < 0 || level >= int(values->second.size())) return kNoValue;
    return values->second[level];
}

int TalentDataManager::GetValue(int roleIdx, TalentType talent) {
    GameProgressData* savedGame = GameProgressData::Instance();
    const RoleData* role = savedGame ? savedGame->FindRole(roleIdx) : nullptr;
    const TalentProgressData* talents = savedGame ? savedGame->FindTalents(roleIdx) : nullptr;
    if (!role || !talents) return kNoValue;
    const auto reached = talents->Progress.find(talent);
    // A talent with no recorded progress counts as level 0, which still has a value of its own in
    // the table.
    return GetValue(talent, role->ID, reached == talents->Progress.end() ? 0 : reached->second);
}

int TalentDataManager::GetValue(TalentType talent) {
    const GameProgressData* savedGame = GameProgressData::Instance();
    return savedGame ? GetValue(savedGame->CurrentRoleIdx, talent) : kNoValue;
}

} // namespace game
