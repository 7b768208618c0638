/*
 * Shows a fighter's buffs in a fixed set of slots and animates them. UpdateWithBuffInfos assigns
 * buffs to slots by position, and the indexes passed to the effects mean the same positions. The
 * tweens change only the numbers in a slot; UpdateIconRotationAndScales copies these to the scene
 * objects, once per frame while a run plays and once more at its end. RunUntil ties the event of a
 * run to its last tween.
 */
#include "game/battle/screens/UIBuffIconsPanel.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/core/scene/GlobalVariables.h"
#include "game/core/screens/UIManager.h"
#include "game/exploration/screens/NewGuideuUI.h"
#include "game/records/GameProgressData.h"

namespace game {

REGISTER_COMPONENTS(UIBuffIconsPanel)

void UIBuffIconsPanel::OnCreated() {
    // All slots are created once and then only switched on and off, so the pointers stay valid and
    // an update creates no objects.
    for (Slot& slot : slots_) slot.object = &GetWorld()->Instance(*ImageIcon, Owner());
}

void UIBuffIconsPanel::UpdateWithBuffInfos(const BuffList& buffs) {
    StartItemGuideOnFirstBuff(buffs);
    CurrentBuffInfoList.clear();
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        Slot& slot = slots_[i];
        // A cleared slot is left at size 0.1, so its pose must be reset before another buff uses
        // it.
        slot.rotation = 0;
        slot.size = 1;
        slot.object->SetActive(i < buffs.size());
        if (i < buffs.size()) ShowBuff(*slot.object, *buffs[i]);
    }
    UpdateIconRotationAndScales();
}

void UIBuffIconsPanel::StartItemGuideOnFirstBuff(const BuffList& buffs) {
    if (IsGuide && !buffs.empty() && !GameProgressData::TutorialFinished(TutorialFlag::TF_GUIDE_USEITEM)) {
        IsGuide = false;
        if (BattleControl* battle = RunningBattle()) battle->InspectNeedNewGuide(BattleGuideTriggerType::player, 1);
    }
    // The step that starts here waits for a tap on the interface, so input must not stay blocked.
    if (!IsGuide) UIManager::Inst().newGuideuUI->ControlCanvasRayCast(true);
}

void UIBuffIconsPanel::ShowBuff(Object& slot, const BuffInfo& buff) {
    const auto& catalogue = GlobalVariables::Instance().buffIcons;
    const auto entry = catalogue.find(buff.Name);
    const bool isKnown = entry != catalogue.end();
    // Buffs without an entry are skipped, so a position in this list can differ from the slot's.
    // If slot 0 holds an unknown buff, the known one in slot 1 is at position 0 here.
    if (isKnown) CurrentBuffInfoList.push_back(buff.Name);

    Image& icon = *slot.Find("Icon")->Get<Image>();
    // An unknown buff keeps its slot and shows its rounds, but no picture.
    icon.sprite = isKnown ? entry->second.BuffIcon : nullptr;
    icon.Owner()->SetActive(icon.sprite != nullptr);
    slot.Find("Rounds")->Get<Text>()->text = ToText(buff.Duration);
}

// Effects

std::vector<UIBuffIconsPanel::Slot*> UIBuffIconsPanel::SlotsAt(const std::vector<int>& indexes) {
    // Indexes outside 0 to 35 are dropped, so the result can be empty even if the argument isn't.
    std::vector<Slot*> found;
    for (const int index : indexes)
        if (index >= 0 && index < kSlotCount) found.push_back(&slots_[index]);
    return found;
}

Tween& UIBuffIconsPanel::PlayShineEffects(Slot& slot) {
    return Tween::For(*this)
        .To(slot.rotation, -5, 0.05f)
        .To(slot.rotation, 5, 0.1f)
        .To(slot.rotation, -5, 0.1f)
        .To(slot.rotation, 5, 0.1f)
        .To(slot.rotation, 0, 0.05f);
}

Tween& UIBuffIconsPanel::PlayClearEffect(Slot& slot) {
    // The wobble takes 0.05 + 3 * 0.1 + 0.05 = 0.4 s and the shrinking 0.3 s, 0.7 s in all.
    return PlayShineEffects(slot).To(slot.size, 0.1f, 0.3f).Then([&slot] { slot.object->SetActive(false); });
}

/// Raises `ended` after the last tween. That finishes last, since all tweens of a run are equally long and advance in
/// order of creation.
void UIBuffIconsPanel::RunUntil(Tween& last, Event<>& ended) {
    // A count and not a flag, because a shine run can overlap a clear run, and the first to end
    // must not stop the updates for the other.
    ++runs_;
    last.Then([this, &ended] {
        --runs_;
        // Writes the final pose, which OnLateFrame no longer does once the count is 0. The event
        // comes after it, so subscribers find the panel settled.
        UpdateIconRotationAndScales();
        ended.Raise();
    });
}

void UIBuffIconsPanel::ClearBuffIcons(const std::vector<int>& indexes) {
    Tween* last = nullptr;
    for (Slot* slot : SlotsAt(indexes)) last = &PlayClearEffect(*slot);
    if (!last) return OnIconCleared.Raise();
    isClearing = true;
    // The flag is reset in a step before the one that raises the event, so it is already false
    // when subscribers run.
    RunUntil(last->Then([this] { isClearing = false; }), OnIconCleared);
}

void UIBuffIconsPanel::ShineBuffIcons(const std::vector<int>& indexes) {
    Tween* last = nullptr;
    for (Slot* slot : SlotsAt(indexes)) last = &PlayShineEffects(*slot);
    // Unlike a clear, a shine without a valid index raises no event.
    if (last) RunUntil(*last, OnIconShined);
}

void UIBuffIconsPanel::OnLateFrame(float) {
    if (isClearing) Log::Info("------isClearing------");
    if (runs_ > 0) UpdateIconRotationAndScales();
}

void UIBuffIconsPanel::UpdateIconRotationAndScales() {
    for (const Slot& slot : slots_) {
        if (!slot.object->ActiveSelf()) continue;
        Transform& place = slot.object->Place();
        place.SetLocalAngles({0, 0, slot.rotation});
        place.SetLocalScale(glm::vec3(slot.size));
    }
}

} // namespace game
