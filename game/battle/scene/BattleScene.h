#pragma once

#include "engine/scene/Object.h"
#include "engine/sound/Sound.h"
#include "game/battle/BattleControl.h"

// The stage on which fights take place. It owns the battle's rules, advances them once a frame, and gives them figures,
// sounds, the floor behind the fight, and the server. Its template is content/Blueprints/BattleStage.yaml.
//
// The order of events:
//   1. BattleManager calls Init for every floor, and hides the stage.
//   2. The player touches a monster. While the screen is black, BattleManager calls InitCharacters, shows the stage and
//      moves the camera to BattleCameraPos().
//   3. The rules end the fight through DestroyFighters and FadeToFloor or CutToFloor.

namespace game {

class CharacterControl;
class FighterFigure;

class BattleScene final : public Component, private BattleStage, private BattleReports {
public:
    FIELDS(BattleScene, skillSound, criticalSound, shieldSound, wrongShieldSound, beatbackSound)

    /// The rules. They are made at the first call, when the battle screen exists.
    BattleControl& Battle();
    const Object& BattleCameraPos() const { return *Owner()->Find("BattleCameraPos"); }

    /// Gives wall, floor and lamps the look of a map's theme, and loads the pictures that every fight needs.
    void Init(unsigned themeID);
    /// Starts a fight against a MonsterControl or a HaterControl.
    void InitCharacters(const CharacterControl& opponent);

    void OnFrame(float seconds) override;
    void OnHidden() override;

private:
    using SoundPointer = std::shared_ptr<const Sound>;

    float Now() const override;
    float AnchorDistance() const override;
    float PlayerBattlePower() const override;
    FighterView& CreateFighter(CharacterBattleControl& fighter) override;
    void DestroyFighters() override;
    void PlaySFX(BattleRoleType side, BattleSound sound) override;
    void PlayHitSFX(BattleRoleType side, int audioID) override;
    void ShowBlow(BattleRoleType struck, HurtType type, bool critical) override;
    void StartDialog(int dialogID, BattleCallback started, BattleCallback done) override;
    void ShowTipPanel(const std::string& tip) override;
    void ShowFloatTip(const std::string& tip) override;
    void ShowDialogRevivePanel() override;
    void ShowBattleSettlementPanel(const BattleRewards& rewards) override;
    std::vector<int> ContactKeyTypes() const override;
    void ReleaseContacts(bool defeated) override;
    void FadeToFloor() override;
    void CutToFloor() override;
    void Save() override;
    bool SendRequest(const MessageWithType& request) override;

    void ApplyTheme(unsigned themeID);
    void Preload() const;
    Object& Anchor(BattleRoleType side) const;
    void ShakeCamera(float strength);

    /// Played over the weapon's own sound.
    SoundPointer skillSound, criticalSound, shieldSound, wrongShieldSound, beatbackSound;

    std::unique_ptr<BattleControl> battle_;
    std::unique_ptr<BattleGuide> lessons_;
    /// By BattleRoleType.
    std::array<Ref<FighterFigure>, 2> figures_;
};

} // namespace game
