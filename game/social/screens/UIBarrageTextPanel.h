#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "game/records/Haters.h"

// The last words of dead roles, which cross the screen from right to left while the player is near the place where
// the role fell. Each message of the floor is bound to one text of a pool that only grows. A text that has left the
// screen starts again as long as the player stays within reach.
//
// Running texts never overlap: those of a row are equally fast, and each starts behind the last one there. While all
// rows are busy it starts further to the right, outside the screen.

namespace game {

/// One line. It rests just outside the right edge, at x 0, and its y counts from the bottom.
class UIBarrageText final : public Component {
public:
    /// Canvas units per frame, whatever the frame's duration.
    float Speed = 10;
    /// The index of the row that it runs on.
    std::size_t Row = 0;

    const std::optional<DeadMessageInfo>& Info() const { return info_; }
    void SetDeadMessageInfo(std::optional<DeadMessageInfo> info);
    bool IsRunning() const { return isRunning_; }
    /// Stopping also returns the text to its resting place.
    void SetIsRunning(bool isRunning);
    void SetPosition(glm::vec2 position) { Rect().SetAnchoredPosition(position); }
    /// Returns the x of its right end.
    float End() const { return Rect().AnchoredPosition().x + Rect().Size().x; }

    void OnCreated() override { Rect().SetPivot({0, 0.5f}); }
    void OnFrame(float) override;

    FIELDS(UIBarrageText, text)

private:
    RectTransform& Rect() const { return *RectTransform::Of(Owner()); }

    Ref<Text> text;
    std::optional<DeadMessageInfo> info_;
    bool isRunning_ = false;
};

class UIBarrageTextPanel final : public Component {
public:
    /// Replaces the messages and stops all texts.
    void SetDeadMessageInfos(const std::vector<DeadMessageInfo>& infos);
    /// Adds a message and starts it at once, wherever the player is.
    void AddDeadMessageInfo(const DeadMessageInfo& info);
    /// Allows texts to start, or stops them all.
    void ShowBarrages(bool isShow);
    void SetDist(float reach) { dist = reach; }
    /// Destroys the pool, and with it the messages. It is made anew for the next ones.
    void DestoryAllBarrageTexts();

    void OnStarted() override;
    void OnFrame(float) override;

    FIELDS(UIBarrageTextPanel, dist, lowestRow, rowHeight, rowSpeeds)

private:
    /// Adds texts until the pool has that many.
    void GrowPoolTo(std::size_t size);
    void AddBarrageText();
    /// Runs the text on a row where it can start earliest.
    void Start(UIBarrageText& text);
    void ResetAllBarrageTexts();

    /// A message starts when the player is nearer to it than this, in world units.
    float dist = 10;
    /// The middle of the lowest row, counted from the bottom of the screen.
    float lowestRow = 150;
    float rowHeight = 40;
    /// The speed of each row's texts, from the lowest row up.
    std::vector<float> rowSpeeds{5};
    /// The first `messageCount_` texts are bound.
    std::vector<Ref<UIBarrageText>> barrageTexts_;
    std::size_t messageCount_ = 0;
    bool showBarrages_ = false;
};

} // namespace game
