#pragma once

#include "engine/scene/Component.h"
#include "game/records/Progress.h"

// Places on a floor that explain something, once per saved game. When the player walks into one whose ShouldPopTip
// is true, PlayerControl opens the tip panel with GetTipID and then calls SaveStatus.

namespace game {

class ITipTrigger {
public:
    /// Returns the tip's row of Tutorial_TipUI.
    virtual int GetTipID() const = 0;
    virtual bool ShouldPopTip() const = 0;
    /// Records that the tip was shown.
    virtual void SaveStatus() = 0;

protected:
    ~ITipTrigger() = default;
};

/// Shows its tip until a tutorial flag is set, and sets that flag.
class TutorialTipTrigger : public Component, public ITipTrigger {
public:
    int GetTipID() const override { return tipID; }
    bool ShouldPopTip() const override;
    void SaveStatus() override;

    FIELDS(TutorialTipTrigger, tipID)

private:
    virtual TutorialFlag Flag() const = 0;

    int tipID = 0;
};

class StrengthenTipTrigger final : public TutorialTipTrigger {
public:
    TutorialFlag Flag() const override { return TutorialFlag::TF_STRENGTHEN_TIP; }
    FIELDS_AFTER(TutorialTipTrigger, StrengthenTipTrigger)
};

class RefineTipTrigger final : public TutorialTipTrigger {
public:
    TutorialFlag Flag() const override { return TutorialFlag::TF_REFINE; }
    FIELDS_AFTER(TutorialTipTrigger, RefineTipTrigger)
};

/// Explains how monsters take the elements.
class XiFanRuoTipTrigger final : public TutorialTipTrigger {
public:
    TutorialFlag Flag() const override { return TutorialFlag::TF_OPEN_XIFANRUO; }
    FIELDS_AFTER(TutorialTipTrigger, XiFanRuoTipTrigger)
};

class RewardHaterTipTrigger final : public TutorialTipTrigger {
public:
    TutorialFlag Flag() const override { return TutorialFlag::TF_REWARD_HATER; }
    void SaveStatus() override;
    FIELDS_AFTER(TutorialTipTrigger, RewardHaterTipTrigger)
};

/// Waits until the role has the experience for a level.
class LevelUpTipTrigger final : public TutorialTipTrigger {
public:
    TutorialFlag Flag() const override { return TutorialFlag::TF_LEVELUP; }
    bool ShouldPopTip() const override;
    FIELDS_AFTER(TutorialTipTrigger, LevelUpTipTrigger)
};

/// Switches hunger on for good, starting from a full stomach.
class HungryTrigger final : public TutorialTipTrigger {
public:
    TutorialFlag Flag() const override { return TutorialFlag::TF_OPEN_HUNGRY; }
    void SaveStatus() override;
    FIELDS_AFTER(TutorialTipTrigger, HungryTrigger)
};

} // namespace game
