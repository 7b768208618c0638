/*
 * Fills the opponent's widgets from two sources: a monster's name and head come from its table
 * row, a hater's from the data of that player. SetHP changes the bar at once but only marks the
 * text as out of date; OnLateFrame rewrites it when a fight is running, and fills in name, level
 * and head once after each showing. The bubble and the marker are driven from outside through
 * their own methods.
 */
#include "game/battle/screens/OpponentPanels.h"

#include "engine/base/Text.h"
#include "engine/scene/Object.h"
#include "game/battle/BattleControl.h"
#include "game/battle/screens/UIBattle.h"
#include "game/characters/screens/Professions.h"
#include "game/designdata/Localization.h"
#include "game/designdata/rows/MonsterRows.h"
#include "game/exploration/screens/Bubbles.h"
#include "game/social/PlayerText.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

namespace game {

REGISTER_COMPONENTS(UIMonsterHPPanel, Panel_MonsterSlogn, UIAttributeImage)

/// Bars per second. Faster than the player's, so that each strike of a combination shows as a piece of its own.
static constexpr float kTrailDrain = 0.25f;
/// How many characters fit into the name's line and into the bubble.
static constexpr int kLongestOpponentName = 10, kLongestSlogan = 54;

static std::shared_ptr<const Sprite> OpponentHead(const BattleControl& battle) {
    if (const HaterBattleControl* hater = battle.Hater()) return HeadOf(hater->Role().profession);
    const Monster_Monster* row = Monster_Monster::GetData(battle.Monster()->ID);
    // A monster without a row has no head, and ShowOpponentHead then hides the picture.
    if (!row) return nullptr;
    // Only the last part of the path names the head: "a/b/Wolf" gives "Sprites/Heads/Wolf".
    return Resources::Load<Sprite>("Sprites/Heads/" + std::filesystem::path(row->BattlePath).filename().string());
}

void ShowOpponentHead(Image& picture, const BattleControl& battle) {
    picture.sprite = OpponentHead(battle);
    picture.SetEnabled(picture.sprite != nullptr);
}

void UIMonsterHPPanel::SetHP(float share) {
    // The comparison is false for NaN as well, so such a share, from 0 / 0 for example, shows an
    // empty bar.
    HPFGImage->fillAmount = share > 0 ? std::min(share, 1.0f) : 0;
    isHPTextCurrent_ = false;
}

void UIMonsterHPPanel::ShowShield(bool intact, std::string layers) {
    ShieldImage->Owner()->SetActive(true);
    ShieldImage->sprite = intact ? HuDun_A : HuDun_B;
    ShieldLayerCount->text = std::move(layers);
}

void UIMonsterHPPanel::HideShield() {
    ShieldImage->Owner()->SetActive(false);
}

static std::string OpponentName(const BattleControl& battle) {
    if (const HaterBattleControl* hater = battle.Hater())
        return ToPlainLine(hater->haterTaskInfo.PublisherName, kLongestOpponentName);
    const Monster_Monster* row = Monster_Monster::GetData(battle.Monster()->ID);
    return row ? row->Name : "";
}

/// Rounds up, so that an opponent that still stands never reads 0.
static std::string WholeHP(float hp) {
    // 0.2 reads 1, and a negative value reads 0. The upper limit keeps the conversion within the
    // range of int.
    return ToText(int(std::ceil(hp > 0 ? std::min(hp, 1e9f) : 0)));
}

void UIMonsterHPPanel::OnLateFrame(float seconds) {
    // The trail drops from 1 to 0.6 in 1.6 s. After a heal the maximum lifts it to the HP bar at
    // once.
    trailingImage->fillAmount = std::max(trailingImage->fillAmount - seconds * kTrailDrain, HPFGImage->fillAmount);
    const BattleControl* battle = RunningBattle();
    if (!battle) return;
    const BattleEnvironment& opponent = battle->MonsterEnv();
    // The flags are exchanged only after the check for a running fight, so an update that comes
    // too early isn't lost.
    if (!std::exchange(isHPTextCurrent_, true))
        hpText->text = WholeHP(opponent.MonsterHP) + " / " + WholeHP(opponent.MonsterMaxHP);
    if (std::exchange(isIntroduced_, true)) return;

    nameText->text = OpponentName(*battle);
    levelText->text = ToText(opponent.MonsterLevel);
    ShowOpponentHead(*headImage, *battle);
}

void Panel_MonsterSlogn::LoadSlogn(std::string_view slogan) {
    const BattleControl* battle = RunningBattle();
    // Without a running fight the source is unknown, so the slogan is treated like a player's
    // text: made plain and shortened.
    const bool isFromTable = battle && !battle->Hater();
    SlognText->text = isFromTable ? std::string(slogan) : ToPlainLine(slogan, kLongestSlogan);
    SlognBackGround->SetActive(true);
}

void Panel_MonsterSlogn::HideSlogn() {
    SlognBackGround->SetActive(false);
}

void UIAttributeImage::OnCreated() {
    // Each picture is loaded only if the template left it unset, so a template can bring its own.
    if (!transparentSprite) transparentSprite = Resources::Load<Sprite>("Sprites/BagUI/Transparent");
    if (!scissorSprite) scissorSprite = Resources::Load<Sprite>("Sprites/Scissor");
    if (!rockSprite) rockSprite = Resources::Load<Sprite>("Sprites/Rock");
    if (!paperSprite) paperSprite = Resources::Load<Sprite>("Sprites/Paper");
    image = Owner()->Get<Image>();
}

void UIAttributeImage::UpdatePos(const glm::vec3& worldPoint) {
    PlaceAt(*Owner(), worldPoint);
}

} // namespace game
