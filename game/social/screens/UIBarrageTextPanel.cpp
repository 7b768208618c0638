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
/// The least distance between two texts of a row.
static constexpr float kGap = 50;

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
    Start(text);
}

void UIBarrageTextPanel::Start(UIBarrageText& text) {
    std::vector<float> starts(rowSpeeds.size(), 0.0f);
    for (const UIBarrageText* other : barrageTexts_)
        if (other->IsRunning()) starts[other->Row] = std::max(starts[other->Row], other->End() + kGap);

    const float earliest = std::ranges::min(starts);
    std::vector<std::size_t> rows;
    for (std::size_t row = 0; row < starts.size(); ++row)
        if (starts[row] == earliest) rows.push_back(row);
    text.Row = rows[Random::Int(0, int(rows.size()))];
    text.Speed = rowSpeeds[text.Row];
    text.SetPosition({earliest, lowestRow + float(text.Row) * rowHeight});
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
        Start(*text);
    }
}

} // namespace game
