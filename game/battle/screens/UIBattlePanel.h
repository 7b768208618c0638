#pragma once

#include "engine/ui/Button.h"
#include "game/battle/BattleServices.h"

// The punch and kick keys. The panel reports both the press and the click of a key to the fight, which decides which
// of the two counts.
//
// The panel itself only keeps the keys from being hammered: a key is locked for 0.2 s after each click, and while one
// key is held the other is locked.

namespace game {

class UIBattlePanel final : public Component {
public:
    static constexpr float PUSH_INTERVAL = 0.2f;

    FIELDS(UIBattlePanel, buttonPunch, buttonKick)

    /// Ends the lock that follows a click, for both keys.
    void InitPressTimer();

    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    struct Key {
        KeyType type;
        Button* button = nullptr;
        bool isDown = false;
        float sinceClick = PUSH_INTERVAL;
    };

    void Bind(Key& key, Button& button);
    Key& Other(const Key& key) { return &key == &punch_ ? kick_ : punch_; }
    bool IsLocked(const Key& key) { return Other(key).isDown || !key.button->interactable; }
    void OnDown(Key& key);
    void OnUp(Key& key);
    void OnClick(Key& key);

    Ref<Button> buttonPunch, buttonKick;
    Key punch_{KeyType::KT_PUNCH}, kick_{KeyType::KT_KICK};
};

} // namespace game
