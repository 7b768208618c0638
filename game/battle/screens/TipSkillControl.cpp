#include "game/battle/screens/TipSkillControl.h"

#include "engine/base/Clock.h"
#include "engine/scene/Object.h"
#include "game/battle/Skills.h"
#include "game/battle/screens/UIBattle.h"
#include "game/core/screens/UIManager.h"
#include "game/records/GameProgressData.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENTS(TipImgControl, TipSkillControl)

/// A role with less energy gets no hints.
static constexpr int kLeastEnergy = 4;

// A slot

void TipImgControl::LoadData(std::shared_ptr<const Sprite> key) {
    skillImg->sprite = std::move(key);
    InitData();
}

void TipImgControl::InitData() {
    skillImg->color.a = 0.5f;
    timeImg->Owner()->SetActive(false);
    FinishTime();
}

void TipImgControl::TrueChoose() {
    skillImg->color.a = 1;
    timeImg->Owner()->SetActive(true);
}

void TipImgControl::FinishTime() {
    timeImg->fillAmount = 1;
    TimeTick.reset();
}

void TipImgControl::OnFrame(float) {
    if (!TimeTick) return;
    const float left = 1 - (float(Clock::RealTime()) - *TimeTick);
    timeImg->fillAmount = std::max(left, 0.0f);
    if (left >= 0) return;
    TimeTick.reset();
    Timeout.Raise();
}

// The strip

/// Finds the slots on first use, because the strip is loaded before it is shown for the first time.
const std::vector<TipImgControl*>& TipSkillControl::Slots() {
    if (!tipImgControl.empty()) return tipImgControl;
    tipImgControl = Owner()->GetAllBelow<TipImgControl>(true);
    for (TipImgControl* slot : tipImgControl) slot->Timeout.Add([this] { InitAllState(); });
    return tipImgControl;
}

void TipSkillControl::InitDataLoadData() {
    GameProgressData& savedGame = *GameProgressData::Instance();
    const int energy = savedGame.CurrentRole()->maxEnergyCnt;
    const std::size_t mostKeys = energy < kLeastEnergy ? 0 : std::min(std::size_t(energy), Slots().size());
    keys.clear();
    for (const SkillInfo& skill : UnlockedSkills(savedGame.CurrentBag()->weapon.get()))
        if (auto keysOfSkill = KeysOfSkill(skill.ID); keysOfSkill.size() <= mostKeys) keys = std::move(keysOfSkill);
    for (std::size_t i = 0; i < Slots().size(); ++i) {
        Slots()[i]->Owner()->SetActive(i < keys.size());
        if (i < keys.size()) Slots()[i]->LoadData(keys[i] == KeyType::KT_PUNCH ? ASprite : BSprite);
    }
    label->SetActive(!keys.empty());
    NextIndex = 0;
}

void TipSkillControl::InitAllState() {
    NextIndex = 0;
    ThisTimeIsTrue = false;
    for (TipImgControl* slot : Slots()) slot->InitData();
}

void TipSkillControl::TipImgShow(KeyType key) {
    if (!ThisTimeIsTrue || NextIndex >= keys.size()) return;
    if (key != keys[NextIndex]) {
        // A player who starts with the other key wants another skill, so the hints are hidden.
        if (NextIndex == 0) UIManager::Inst().BattleUI->ShowTipSkillControl(false);
        return InitAllState();
    }

    Slots()[NextIndex]->TrueChoose();
    if (NextIndex > 0) Slots()[NextIndex - 1]->FinishTime();
    // The lit slots of a completed skill stay lit.
    if (++NextIndex == keys.size()) ThisTimeIsTrue = false;
}

void TipSkillControl::TipNextImg(float now) {
    if (ThisTimeIsTrue && NextIndex > 0) Slots()[NextIndex - 1]->StartTime(now);
}

} // namespace game
