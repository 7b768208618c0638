#include "game/social/screens/UIBarrageTextPanel.h"

#include "engine/base/Random.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/screens/CommonTool.h"
#include "game/exploration/scene/BattleManager.h"
#include "game/exploration/scene/PlayerControl.h"
#include "game/records/GlobalDefinition.h"
#include "game/social/HaterPublishing.h"
#include "game/social/PlayerText.h"

namespace game {

REGISTER_COMPONENTS(UIBarrageText, UIBarrageTextPanel)

static constexpr std::size_t kSmallestPool = 20;
/// Rows keep this far from the top and the bottom of the screen.
static constexpr int kRowMargin = 20;

void UIBarrageText::SetDeadMessageInfo(std::optional<DeadMessageInfo> info) {
    info_ = std::move(info);
    text->text = info_ ? Format("{0}:{1}", ToPlainLine(info_->Name, kLongestName),
                                ToPlainLine(info_->Message, kLongestLastWords))
                       : "";
}

void UIBarrageText::SetIsRunning(bool isRunning) {
    isRunning_ = isRunning;
    if (!isRunning) Rect().SetAnchoredPosition({0, Rect().AnchoredPosition().y});
}

void UIBarrageText::SetY(float y) {
    Rect().SetAnchoredPosition({Rect().AnchoredPosition().x, y});
}

void UIBarrageText::OnFrame(float) {
    if (!isRunning_ || !info_) return;
    const glm::vec2 position = Rect().AnchoredPosition() - glm::vec2(Speed, 0);
    Rect().SetAnchoredPosition(position);
    if (position.x < -Rect().Size().x - Screen::Size().x) SetIsRunning(false);
}

void UIBarrageTextPanel::OnStarted() {
    GrowPoolTo(kSmallestPool);
}

void UIBarrageTextPanel::GrowPoolTo(std::size_t size) {
    while (barrageTexts_.size() < size) AddBarrageText();
}

void UIBarrageTextPanel::AddBarrageText() {
    const auto blueprint = Resources::Load<Template>(Path_Blueprint_UI + std::string("Text_Barrage"));
    barrageTexts_.push_back(GetWorld()->Instance(blueprint->Root(), Owner()).Get<UIBarrageText>());
}

void UIBarrageTextPanel::DestoryAllBarrageTexts() {
    for (UIBarrageText* text : barrageTexts_) text->Owner()->Destroy();
    barrageTexts_.clear();
    messageCount_ = 0;
}

void UIBarrageTextPanel::SetDeadMessageInfos(const std::vector<DeadMessageInfo>& infos) {
    messageCount_ = infos.size();
    GrowPoolTo(std::max(kSmallestPool, messageCount_));
    ResetAllBarrageTexts();
    for (std::size_t i = 0; i < barrageTexts_.size(); ++i)
        barrageTexts_[i]->SetDeadMessageInfo(i < messageCount_ ? std::optional(infos[i]) : std::nullopt);
}

void UIBarrageTextPanel::AddDeadMessageInfo(const DeadMessageInfo& info) {
    GrowPoolTo(++messageCount_);
    UIBarrageText& text = *barrageTexts_[messageCount_ - 1];
    text.SetDeadMessageInfo(info);
    text.SetIsRunning(true);
}

void UIBarrageTextPanel::ShowBarrages(bool isShow) {
    showBarrages_ = isShow;
    if (!isShow) ResetAllBarrageTexts();
}

void UIBarrageTextPanel::ResetAllBarrageTexts() {
    for (UIBarrageText* text : barrageTexts_) text->SetIsRunning(false);
}

void UIBarrageTextPanel::OnFrame(float) {
    const PlayerControl* player = BattleManager::Instance().player;
    if (!showBarrages_ || !player) return;
    const glm::vec3 place = player->Owner()->Place().Position();
    for (UIBarrageText* text : barrageTexts_) {
        if (!text->Info() || text->IsRunning()) continue;
        const Position& fell = text->Info()->Pos;
        if (CommonTool::GetHorizontalDistance({fell.X, fell.Y, fell.Z}, place) >= dist) continue;
        text->SetY(float(Random::Int(kRowMargin, int(Screen::kHeight) - kRowMargin)));
        text->Speed = Random::Float(3, 10);
        text->SetIsRunning(true);
    }
}

} // namespace game
