#pragma once

#include "game/exploration/scene/CharacterControl.h"
#include "game/exploration/scene/player/WallContacts.h"

#include <vector>

// The player's character on a floor: it walks where the joystick points, slides along walls, gets
// hungry, picks up what it walks over, opens boxes that it runs into, and meets monsters and haters.

namespace game {

class HaterControl;
class MonsterControl;

class PlayerControl : public CharacterControl {
public:
    static constexpr float INVINCIBLE_DURATION = 5;
    static constexpr float INVINCIBLE_FLASH_INTERVAL = 0.1f;

    /// The player's name over the head, for a role that was published as a hater.
    Ref<Object> haterNameText;
    /// Restarts each time it is activated.
    Ref<Object> levelUpEffect;

    /// The touched opponents. The battle against the first begins once no story, window or guide is in the way, and
    /// empties both lists when it ends.
    std::vector<Ref<MonsterControl>> monsters;
    std::vector<Ref<HaterControl>> haters;
    int CurrMonsterID = 0;
    int CurrHaterID = 0;

    FIELDS(PlayerControl, haterNameText, levelUpEffect)

    void Init() override;
    void OnFrame(float seconds) override;
    void OnContactBegin(Collider& own, Collider& other) override;
    void OnContactStay(Collider& own, Collider& other) override;
    void OnContactEnd(Collider& own, Collider& other) override;

    void Run(const glm::vec2& dir, bool updateMovieClip) override;
    // Start and stop the run animation and the step sound. Neither restarts a state that is already playing.

    void BeginRunning();
    void StopRunning();

    bool IsInStory() const { return isInStory_; }
    /// Passing true also idles the room's monsters and haters.
    void SetIsInStory(bool isInStory);

    /// Protects the player from opponents and hazards for INVINCIBLE_DURATION seconds, in which the figure blinks.
    void BecomeInvincible();

    /// Has no effect until the hunger tutorial is finished.
    void EnableHungerTimer(bool flag);

    // The opponent at the cursor; null past the end of its list.

    MonsterControl* CurrMonster() const;
    HaterControl* CurrHater() const;
    bool HasNextMonster() const { return CurrMonsterID + 1 < int(monsters.size()); }
    bool HasNextHater() const { return CurrHaterID + 1 < int(haters.size()); }
    void NextMonster() { ++CurrMonsterID; }
    void NextHater() { ++CurrHaterID; }

    /// Brings `BattlePower` up to date with level and equipment.
    void UpdateBattlePower();
    void ShowHaterNameText(bool show);
    void PlayLevelUpEffect();
    /// Shows or hides the figure and the light that it carries.
    void EnableRendererAndLight(bool flag);
    /// Forgets the walls of a floor that is gone.
    void ClearWalls() { walls_.Clear(); }

    void FirstMonster() { CurrMonsterID = 0; }
    void FirstHater() { CurrHaterID = 0; }
    /// Fights the first monster or hater of the contact lists.
    void StartBattle();

private:
    void OnAnimComplete(const std::string& animation);
    void Blink(float seconds);
    void DrainHunger(float seconds);
    void Starve(float seconds);

    void OnPlayerTriggerEnter(Object& other);
    /// Does nothing: whatever reacts to the player leaving has a trigger of its own.
    void OnPlayerTriggerExit(Object&) {}
    void OnPropTouched(Object& thing);
    void QueueOpponent(Object& other);
    bool IsFightDue() const;

    /// Rows of Hunger_Hunger.
    struct Hunger {
        float interval = 0;
        float hpInterval = 0;
        int value = 0;
        float hpValue = 0;
    };

    WallContacts walls_;
    bool isInStory_ = false;
    float invincibleTimer_ = 0;
    /// What was touched during the invincible seconds and still is. The opponents among it fight afterwards, one at a
    /// time. A hater whose turn comes while another opponent is queued takes a new touch.
    std::vector<Ref<Object>> waiting_;
    Hunger hunger_;
    bool hungerShouldDecrease_ = false;
    float hungerTimer_ = 0;
    float hpTimer_ = 0;
};

/// The class on the player's template. It serves all six professions.
class NormalPlayerControl final : public PlayerControl {
public:
    FIELDS_AFTER(PlayerControl, NormalPlayerControl)
};

} // namespace game
