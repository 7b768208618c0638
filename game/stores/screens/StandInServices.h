#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/records/Engine.h"
#include "game/stores/scene/AdService.h"
#include "game/stores/scene/PurchaseService.h"

// What stands in for the platform's purchase and ad services, with the two screens that they show.
//
// The purchase service takes no money, so its products are available in developer mode only. The video is a few
// seconds of the house's own posters. Both screens have a canvas of their own: like the platform's, they take input
// while the game's interface is locked.

namespace game {

/// Asks whether to go through with a purchase, and destroys itself with the answer.
class PurchaseSheet final : public Component {
public:
    FIELDS(PurchaseSheet, productText, confirmButton, declineButton)

    void Ask(const Product& product, std::function<void(bool confirmed)> answer);

private:
    Ref<Text> productText;
    Ref<Button> confirmButton, declineButton;
};

/// Shows its posters one after the other, and destroys itself at the end or when it is skipped.
class PosterVideo final : public Component {
public:
    FIELDS(PosterVideo, posters, secondsPerPoster, progress, skipButton)

    void Play(std::function<void(ShowResult)> resultCallback);

    void OnFrame(float seconds) override;

private:
    void End(ShowResult result);

    std::vector<Ref<Object>> posters;
    float secondsPerPoster = 2;
    Ref<Image> progress;
    Ref<Button> skipButton;

    std::function<void(ShowResult)> resultCallback_;
    float time_ = 0;
};

} // namespace game
