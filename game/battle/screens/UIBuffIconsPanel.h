#pragma once

#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/battle/BattleServices.h"

// The buffs on one fighter: an icon for each, with the number of rounds that it has left.
//
// At the end of a round the fight has the expired icons cleared, and waits for OnIconCleared before it restarts the
// time bar. That event is therefore raised once for every ClearBuffIcons, whatever the indexes, and even if the panel
// is hidden meanwhile.

namespace game {

class UIBuffIconsPanel final : public Component {
public:
    /// Buffs beyond this many are not shown.
    static constexpr int kSlotCount = 36;

    Event<> OnIconCleared, OnIconShined;
    /// The shown buffs that have an entry in GlobalVariables::buffIcons, in slot order.
    std::vector<BuffInfoName> CurrentBuffInfoList;

    FIELDS(UIBuffIconsPanel, ImageIcon)

    void UpdateWithBuffInfos(const BuffList& buffs);
    /// Lets the icons wobble, shrink and vanish in 0.7 s. With no index it raises OnIconCleared at once.
    void ClearBuffIcons(const std::vector<int>& indexes);
    /// Lets the icons wobble for 0.4 s.
    void ShineBuffIcons(const std::vector<int>& indexes);
    void ClearOnIconClearedEvent() { OnIconCleared.Clear(); }
    void ClearOnIconShinedEvent() { OnIconShined.Clear(); }

    void OnCreated() override;
    void OnLateFrame(float seconds) override;

private:
    struct Slot {
        Object* object = nullptr;
        /// In degrees.
        float rotation = 0;
        float size = 1;
    };

    void StartItemGuideOnFirstBuff(const BuffList& buffs);
    void ShowBuff(Object& slot, const BuffInfo& buff);
    std::vector<Slot*> SlotsAt(const std::vector<int>& indexes);
    Tween& PlayShineEffects(Slot& slot);
    Tween& PlayClearEffect(Slot& slot);
    /// Starts a run that ends with its last tween, and then raises the event.
    void RunUntil(Tween& last, Event<>& ended);
    void UpdateIconRotationAndScales();

    /// The template of a slot, with the children "Icon" and "Rounds".
    Ref<Object> ImageIcon;
    std::array<Slot, kSlotCount> slots_;
    /// The clear and shine runs that are playing.
    int runs_ = 0;
    bool isClearing = false;
    /// The item lesson has not been started from this panel yet.
    bool IsGuide = true;
};

} // namespace game
