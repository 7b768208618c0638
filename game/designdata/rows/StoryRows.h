#pragma once

#include "game/designdata/SheetRow.h"

// Stories, achievements and the illustration book; sounds.

namespace game {

/// A story script.
struct Dialog_Dialog : SheetRow<Dialog_Dialog> {
    int ID = 0;
    /// 1: a role sees it once.
    int OnlyOnce = 0;
    std::string Dialog;
    std::string Dialog_ChineseSimplified;
    std::string Dialog_ChineseTraditional, Dialog_English;
    FIELDS(Dialog_Dialog, ID, OnlyOnce, Dialog, Dialog_ChineseSimplified, Dialog_ChineseTraditional, Dialog_English)
};

/// What the figures of a hologram say: pages separated by $, bubbles by |.
struct Dialog_HoloGraphicDialog : SheetRow<Dialog_HoloGraphicDialog> {
    int ID = 0;
    std::string Dialog;
    FIELDS(Dialog_HoloGraphicDialog, ID, Dialog)
};

/// A picture that a story script shows.
struct Dialog_Image : SheetRow<Dialog_Image> {
    int ID = 0;
    std::string Path;
    FIELDS(Dialog_Image, ID, Path)
};

/// The hint above a guide pointer.
struct Dialog_LeadDialog : SheetRow<Dialog_LeadDialog> {
    int ID = 0;
    std::string Dialog;
    FIELDS(Dialog_LeadDialog, ID, Dialog)
};

/// The pictures of a speaker. The path "None" means that there is no picture.
struct Portrait_Portrait : SheetRow<Portrait_Portrait> {
    int ID = 0;
    std::string PlayerStatusPath, DialogPath, PlayerBagPath, MessagePath;
    FIELDS(Portrait_Portrait, ID, PlayerStatusPath, DialogPath, PlayerBagPath, MessagePath)
};

/// An achievement, in the order of the list.
struct Achievement_Achievement : SheetRow<Achievement_Achievement> {
    int ID = 0;
    std::string ConditionContent;
    /// A key of Condition_AchievementCondition. It equals the achievement's ID, so that it can be a task.
    int ConditionID = 0;
    FIELDS(Achievement_Achievement, ID, ConditionContent, ConditionID)
};

/// The counter, the target and the reward of an achievement or a task.
struct Condition_AchievementCondition : SheetRow<Condition_AchievementCondition> {
    int ID = 0;
    std::string ConditionContent;
    std::uint8_t IsCountType = 0;
    /// An AchievementFlag.
    std::uint8_t CountType = 0;
    int Count = 0;
    /// A key of Result_ResultData.
    int ResultID = 0;
    FIELDS(Condition_AchievementCondition, ID, ConditionContent, IsCountType, CountType, Count, ResultID)
};

/// A monster in the illustration book, in book order.
struct Illustration_Monster : SheetRow<Illustration_Monster> {
    int ID = 0;
    std::string Name, Path, Desc;
    int MonsterID = 0;
    std::string Prop, Skill, SpecificSkill;
    FIELDS(Illustration_Monster, ID, Name, Path, Desc, MonsterID, Prop, Skill, SpecificSkill)
};

/// An item in the illustration book, in book order.
struct Illustration_Medicine : SheetRow<Illustration_Medicine> {
    int ID = 0, MedicineID = 0;
    FIELDS(Illustration_Medicine, ID, MedicineID)
};

/// A sound, by design ID.
struct Audio_Audio : SheetRow<Audio_Audio> {
    int ID = 0;
    std::string Name, Path, Description;
    /// Category and kind, by name and by number. Left empty, since the design ID tells them.
    std::string EnumName;
    int Type = 0;
    std::string SubEnumName;
    int SubType = 0;
    FIELDS(Audio_Audio, ID, Name, Path, Description, EnumName, Type, SubEnumName, SubType)
};

} // namespace game
