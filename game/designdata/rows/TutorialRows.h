#pragma once

#include "game/designdata/SheetRow.h"

// Guides and tips. A guide is a stage made of groups, a group is a chain of steps.
// The small numbers are those of game/records/GuideVocabulary.h.

namespace game {

/// A stage of a guide.
struct Tutorial_BattleGuideStage : SheetRow<Tutorial_BattleGuideStage> {
    int ID = 0;
    std::string GuideStageContent;
    /// A GuideTypeEnum. The stage is skipped once its tutorial flag is set.
    std::uint8_t GuideStageType = 0;
    /// Keys of Tutorial_BattleGuideGroup, in order.
    IntList GuideGroup;
    FIELDS(Tutorial_BattleGuideStage, ID, GuideStageContent, GuideStageType, GuideGroup)
};

/// A group of steps.
struct Tutorial_BattleGuideGroup : SheetRow<Tutorial_BattleGuideGroup> {
    int ID = 0;
    std::uint8_t GuideGroupEnum = 0;
    /// In battle: the side (BattleGuideTriggerType) and its round that start the group.
    std::uint8_t TriggerType = 0, RoundNumber = 0;
    /// GuideTypeEnum.
    std::uint8_t GuideGroupType = 0;
    std::string GuideGroupContent;
    /// Its first step, in Tutorial_BattleGuide.
    int GuideGroupStartCondition = 0;
    /// 1: its end finishes the guide.
    std::uint8_t IsFinish = 0;
    FIELDS(Tutorial_BattleGuideGroup, ID, GuideGroupEnum, TriggerType, RoundNumber, GuideGroupType, GuideGroupContent,
           GuideGroupStartCondition, IsFinish)
};

/// A step: a spotlight on one element and a page of text.
struct Tutorial_BattleGuide : SheetRow<Tutorial_BattleGuide> {
    int ID = 0;
    std::string GuideContent;
    /// The name of the element.
    std::string GuideTarget;
    /// 1: a round spotlight.
    std::uint8_t GuideType = 0;
    /// 0: only the element takes the touch.
    std::uint8_t GuideCloseType = 0;
    std::uint8_t IsNeedStopGameTime = 0;
    /// The page, a key of Tutorial_GuideChildIntro.
    std::uint8_t GuideChildEnum = 0;
    int NextGuideID = 0;
    /// 1: the last step.
    std::uint8_t IsEndCondition = 0;
    FIELDS(Tutorial_BattleGuide, ID, GuideContent, GuideTarget, GuideType, GuideCloseType, IsNeedStopGameTime,
           GuideChildEnum, NextGuideID, IsEndCondition)
};

/// The page of a step, by GuideChildEnum.
struct Tutorial_GuideChildIntro : SheetRow<Tutorial_GuideChildIntro> {
    int ID = 0;
    std::string GuideName, GuideContent;
    /// A text key.
    std::string GuideContentKey;
    FIELDS(Tutorial_GuideChildIntro, ID, GuideName, GuideContent, GuideContentKey)
};

/// A page of the tip panel.
struct Tutorial_TipUI : SheetRow<Tutorial_TipUI> {
    int ID = 0;
    std::string Desc;
    /// What the player reads; \n breaks a line.
    std::string Title, Tip;
    /// Separated by |; the first that loads is shown.
    std::string Images;
    FIELDS(Tutorial_TipUI, ID, Desc, Title, Tip, Images)
};

} // namespace game
