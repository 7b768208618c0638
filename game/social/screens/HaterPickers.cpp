/*
 * Turns the toggles of the publishing panel into fight weights and a list of mushroom IDs, and can
 * set both at random. Mushrooms must be offered before they are chosen: RandomizeAndInitData gives
 * items to the leading toggles and records in offered_ how many it filled, and Randomize and
 * ChosenIDs look no further than that count.
 */
#include "game/social/screens/HaterPickers.h"

#include "engine/base/Random.h"
#include "game/core/resources/ResManager.h"
#include "game/core/screens/UIManager.h"
#include "game/core/screens/UIUtil.h"
#include "game/items/ItemFactory.h"
#include "game/social/HaterPublishing.h"

#include <numeric>

namespace game {

REGISTER_COMPONENTS(HaterPToggleControl, MushroomToggle, MushroomToggleControl)

/// Draws `count` entries of the pool, or all of them if it has fewer.
static std::vector<int> DrawDifferent(std::vector<int> pool, int count) {
    // The pool is the function's own copy, so erasing each pick prevents a second draw of it
    // without touching the caller's vector.
    std::vector<int> drawn;
    while (std::ssize(drawn) < count && !pool.empty()) {
        const auto pick = pool.begin() + Random::Int(0, int(pool.size()));
        drawn.push_back(*pick);
        pool.erase(pick);
    }
    return drawn;
}

HaterP HaterPToggleControl::GetP() const {
    const auto toggles = Owner()->GetAllBelow<Toggle>(true);
    const auto chosen = std::ranges::find_if(toggles, &Toggle::On);
    const std::string name = chosen == toggles.end() ? "" : (*chosen)->Owner()->name;
    if (name == "ToggleHL") return {0.375f, 0.375f, 0.25f};
    if (name == "ToggleMM") return {0.25f, 0.25f, 0.5f};
    if (name == "ToggleLH") return {0.125f, 0.125f, 0.75f};
    // Used when no toggle is on or the name is none of the above. Like each preset, these weights
    // add up to 1.
    return {0.34f, 0.33f, 0.33f};
}

void HaterPToggleControl::Randomize() {
    const auto toggles = Owner()->GetAllBelow<Toggle>(true);
    // Needs at least one toggle below this object.
    toggles[Random::Int(0, int(toggles.size()))]->Switch(true);
}

void MushroomToggle::OnCreated() {
    UIUtil::AddEventTrigger(*Owner(), PointerAction::Click,
                            [this] { UIManager::Inst().ShowItemInfoPanel(true, data_, true, true); });
}

void MushroomToggle::SetMushroomID(int itemID) {
    data_ = GenerateBagItemDataWithID(itemID);
    Background->sprite = ResManager::GetSprite(itemID, true);
    Label->text = data_->name.value_or("");
}

void MushroomToggleControl::RandomizeAndInitData() {
    const std::vector<int> offer = DrawDifferent(HaterMushroomIDs(), int(MushroomToggles.size()));
    offered_ = int(offer.size());
    for (int i = 0; i < std::ssize(MushroomToggles); ++i) {
        // With two mushrooms for five toggles, offered_ is 2 and the toggles 2 to 4 are hidden.
        MushroomToggles[i]->Owner()->SetActive(i < offered_);
        if (i < offered_) MushroomToggles[i]->SetMushroomID(offer[i]);
    }
}

void MushroomToggleControl::Randomize() {
    std::vector<int> positions(offered_);
    std::iota(positions.begin(), positions.end(), 0);
    // The upper bound is exclusive, so this asks for 1 to 3. If only two are offered, a 3 switches
    // both on.
    const std::vector<int> chosen = DrawDifferent(positions, Random::Int(1, kMostChosen + 1));
    for (const int i : positions) MushroomToggles[i]->GetToggle().Switch(std::ranges::count(chosen, i) > 0);
}

std::vector<int> MushroomToggleControl::ChosenIDs() const {
    std::vector<int> itemIDs;
    // A hidden toggle may still be on while it holds an old item or none at all, so the loop must
    // stop at offered_.
    for (int i = 0; i < offered_; ++i)
        if (MushroomToggles[i]->GetToggle().On()) itemIDs.push_back(MushroomToggles[i]->MushroomID());
    return itemIDs;
}

} // namespace game
