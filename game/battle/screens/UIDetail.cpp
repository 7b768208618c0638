/*
 * Fills and animates two popups: one shows four element reactions, the other a fighter's buffs
 * and, for a monster, also its reactions and next move. LoadData writes the data and opens the
 * popup, and IsNeedClose then records that it should stay up. Closing clears that flag and plays
 * the same clip backwards, and OnFrame hides the object once the clip has stopped.
 */
#include "game/battle/screens/UIDetail.h"

#include "engine/scene/World.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(ElementReactions, ElementDetail, BuffDetailIntro, BuffDetail, UIDetail)

// Element reactions

std::string ElementReactions::ConvertString(ElementCounterType Type) {
    switch (Type) {
    case ElementCounterType::None:
        return "正常";
    case ElementCounterType::Absorb:
        return "吸收";
    case ElementCounterType::Bounce:
        return "反弹";
    case ElementCounterType::Weak:
        return "弱";
    }
    return "";
}

void ElementReactions::LoadData(const ElementCounter& counter) {
    Show(*WindElementAffect, counter.Wind);
    Show(*IceElementAffect, counter.Ice);
    Show(*FireElementAffect, counter.Fire);
    Show(*ElectricElementAffect, counter.Electric);
}

void ElementReactions::Show(Text& text, ElementCounterType type) const {
    using enum ElementCounterType;
    text.text = ConvertString(type);
    // Absorb and Bounce share resistantColor; None and Weak have a colour of their own.
    text.color = type == None ? normalColor : type == Weak ? weakColor : resistantColor;
}

// Opening and closing

static constexpr float kPopupSpeed = 2;

void ScalingPopup::Open() {
    IsNeedClose = true;
    Owner()->SetActive(true);
    Play(kPopupSpeed);
}

void ScalingPopup::Close() {
    // The exchange lets only the first call after Open start the reverse clip, so a repeated Close
    // can't restart it from the end.
    if (std::exchange(IsNeedClose, false)) Play(-kPopupSpeed);
}

void ScalingPopup::CloseAtOnce() {
    IsNeedClose = false;
    Owner()->SetActive(false);
}

void ScalingPopup::Play(float speed) {
    ClipPlayer& player = *Owner()->Get<ClipPlayer>();
    ClipState& state = *player.State(player.clips.front()->name);
    // Backward playback has to start at the clip's end, since from 0 it would have nothing left to
    // play.
    state.time = speed > 0 ? 0 : state.Length();
    state.speed = speed;
    player.Play();
}

void ScalingPopup::OnFrame(float) {
    if (!IsNeedClose && !Owner()->Get<ClipPlayer>()->IsPlaying()) Owner()->SetActive(false);
}

void ElementDetail::LoadData(const ElementCounter& counter) {
    reactions->LoadData(counter);
    Open();
}

// The details of a fighter

void BuffDetailIntro::LoadData(const GlobalVariables::BuffInfo& Data) {
    BuffNameText->text = Data.BuffName;
    BuffIntroText->text = Data.BUffInfro;
    BuffIcon->sprite = Data.BuffIcon;
}

void BuffDetail::OnCreated() {
    while (buffDetailIntroList.size() < kRowCount)
        buffDetailIntroList.push_back(&GetWorld()->InstanceOf(*buffDetailIntro, buffDetailIntro->Owner()->Parent()));
    Closebtn->clicked.Add([this] { ClosePanel(); });
}

// An OnFrame in this class would override the one in ScalingPopup, and a closed popup would no
// longer be hidden.
void BuffDetail::OnLateFrame(float) {
    if (const BattleControl* battle = RunningBattle()) MonsterNextBehiverText->text = battle->NextBehaviour();
}

void BuffDetail::LoadData(const std::vector<BuffInfoName>& BuffNameList, const ElementCounter& Data) {
    ElementIntro->LoadData(Data);
    Show(BuffNameList, true);
}

void BuffDetail::LoadData(const std::vector<BuffInfoName>& BuffNameList) {
    Show(BuffNameList, false);
}

void BuffDetail::Show(const std::vector<BuffInfoName>& buffs, bool isMonster) {
    UIManager::Inst().newGuideuUI->CloseHole();
    // The first opening creates the rows.
    Open();
    monsterSections->SetActive(isMonster);
    ListBuffs(buffs);
}

void BuffDetail::ListBuffs(const std::vector<BuffInfoName>& buffs) {
    const auto& catalogue = GlobalVariables::Instance().buffIcons;
    std::size_t listed = 0;
    // An unknown name takes no row, while a repeated one takes a row each time. Of 14 different
    // names with one unknown, the first 12 known ones are listed.
    for (const BuffInfoName name : buffs)
        if (catalogue.contains(name) && listed < kRowCount) buffDetailIntroList[listed++]->LoadData(catalogue.at(name));
    // Switching off the rest hides rows still filled from an earlier, longer list.
    for (std::size_t row = 0; row < kRowCount; ++row) buffDetailIntroList[row]->Owner()->SetActive(row < listed);
    noBuffs->SetActive(listed == 0);
}

void BuffDetail::ClosePanel() {
    BattleControl* battle = RunningBattle();
    // If isCanClose is false, the exchange sets it and this call ends; the next call finds true
    // and closes. Without a running battle the popup closes at once.
    if (battle && !std::exchange(battle->isCanClose, true)) return;
    Close();
}

void BuffDetail::OnClipEvent(std::string_view operation) {
    if (operation == "AnimationComplete") AnimationComplete();
}

void BuffDetail::AnimationComplete() {
    if (!GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_USEITEM)) JudgeBattleGuideProgress();
}

} // namespace game
