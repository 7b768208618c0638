#pragma once

// The enums of the tutorial guides: what a guide teaches, when its steps start, and what each step shows.

namespace game {

/// What a guide teaches. The first five are taught in battle, the others while exploring.
enum class GuideTypeEnum : int {
    playerNormalAttack,
    playerDefine,
    playerCombo,
    playerBeatBack,
    playerUseItem,
    TF_GUIDE_OPENBAG,
    TF_GUIDE_PURIFYEQUPMENT,
    TF_GUIDE_INTENSIFYEQUPMENT,
    TF_GUIDE_ACHIEVEMNT,
    TF_GUIDE_TALENT,
    TF_GUIDE_BackToRoom,
    NUll,
};

/// The side of a battle whose turn starts a group of steps.
enum class BattleGuideTriggerType : int { player, monster, all };

/// The shape of the spotlight.
enum class GuideType : int { rect, circle };

/// The page that a step shows, named after the guide and the interface element in the spotlight.
enum class GuideChildEnum : int {
    playerNormalAttack_Panel_TimeBar,
    playerNormalAttack_EnergySlotsGuide,
    playerNormalAttack_Punch,
    playerNormalAttack_Kick,
    playerDefine_MonsterBlue,
    playerDefine_Punch,
    playerDefine_FinsihPunch,
    playerDefine_MonsterYellow,
    playerDefine_Kick,
    playerDefine_FinsihKick,
    playerCombo_EnergySlotsGuide,
    playerCombo_ButtonSkills,
    playerCombo_SkillExhibition,
    playerCombo_SkillIntro,
    playerCombo_ButtonClose,
    playerCombo_Combol1,
    playerCombo_Combol2,
    playerCombo_Combol3,
    playerCombo_Combol4,
    playerBeatBack_Blue,
    playerBeatBack_Punch,
    playerBeatBack_Yellow,
    playerBeatBack_Kick,
    playerUseItem_BagBtn,
    playerUseItem_InBagUseItem,
    playerUseItem_OutBagUseItem,
    TF_GUIDE_OPENBAG_OpenBag,
    TF_GUIDE_OPENBAG_Weapen,
    TF_GUIDE_OPENBAG_WeapenAllIntro,
    TF_GUIDE_OPENBAG_WeapenSkillIntro,
    TF_GUIDE_OPENBAG_CloseBag,
    TF_GUIDE_PURIFYEQUPMENT_ButtonTabEquipment,
    TF_GUIDE_PURIFYEQUPMENT_EqupmentGrid,
    TF_GUIDE_PURIFYEQUPMENT_purificationName,
    TF_GUIDE_PURIFYEQUPMENT_InPut,
    TF_GUIDE_PURIFYEQUPMENT_purifyEqupmentImage,
    TF_GUIDE_PURIFYEQUPMENT_ButtonUse,
    TF_GUIDE_INTENSIFYEQUPMENT_ButtonTabEquipment,
    TF_GUIDE_INTENSIFYEQUPMENT_EqupmentGrid,
    TF_GUIDE_INTENSIFYEQUPMENT_InPut,
    TF_GUIDE_INTENSIFYEQUPMENT_StrengthImage,
    TF_GUIDE_INTENSIFYEQUPMENT_MaterialImage,
    TF_GUIDE_INTENSIFYEQUPMENT_QualityMaterialImage,
    TF_GUIDE_INTENSIFYEQUPMENT_MediaImage,
    TF_GUIDE_INTENSIFYEQUPMENT_ButtonUse,
    TF_GUIDE_INTENSIFYEQUPMENT_ButtonOK,
    TF_GUIDE_INTENSIFYEQUPMENT_intensifyName,
    TF_GUIDE_ACHIEVEMNT_ButtonIntegrated,
    TF_GUIDE_ACHIEVEMNT_AchievementTog,
    TF_GUIDE_ACHIEVEMNT_AchievementContent,
    TF_GUIDE_ACHIEVEMNT_Finish,
    TF_GUIDE_ACHIEVEMNT_TaskTog,
    TF_GUIDE_ACHIEVEMNT_TaskPanel,
    TF_GUIDE_ACHIEVEMNT_AchCloseBtn,
    TF_GUIDE_Taltent_ButtonTalent,
    TF_GUIDE_Taltent_IconEnergy0,
    TF_GUIDE_Taltent_ImageBackgroundInfo,
    TF_GUIDE_Taltent_ButtonAwake,
    TF_GUIDE_Taltent_IconEnergy1,
    TF_GUIDE_Taltent_ButtonClose,
    TF_GUIDE_BackToRoom_ExpSlider,
    TF_GUIDE_BackToRoom_ButtonRightTab,
    TF_GUIDE_BackToRoom_ImageBorder001,
    TF_GUIDE_BackToRoom_ImageBorderMiddle,
    TF_GUIDE_BackToRoom_ButtonUse,
    TF_GUIDE_BackToRoom_BackGuideImg,
    TF_GUIDE_BackToRoom_BackBtn,
    playerUseItem_BuffIcon,
    playerUseItem_Monster,
    playerUseItem_Element,
    playerUseItem_BuffDetail,
    playerUseItem_NextBehavior,
    playerLevel_upTalk,
    playerLevel_upBtn,
    TF_GUIDE_OPENBAG_ButtonDelete,
};

} // namespace game
