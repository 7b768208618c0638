#pragma once

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/records/Haters.h"

// The two choices of the publishing panel: how the hater fights, and which mushrooms it carries.

namespace game {

/// The fight presets. Each is a toggle below this object, recognised by its name.
class HaterPToggleControl final : public Component {
public:
    /// Returns the weights of the first toggle that is on.
    HaterP GetP() const;
    /// Switches a random toggle on.
    void Randomize();

    FIELDS(HaterPToggleControl)
};

/// One offered mushroom. A click also opens its item popup.
class MushroomToggle final : public Component {
public:
    int MushroomID() const { return data_->ID; }
    void SetMushroomID(int itemID);
    Toggle& GetToggle() const { return *Owner()->Get<Toggle>(); }

    void OnCreated() override;

    FIELDS(MushroomToggle, Background, Label)

private:
    Ref<Image> Background;
    Ref<Text> Label;
    ItemPointer data_;
};

class MushroomToggleControl final : public Component {
public:
    /// How many mushrooms a hater carries at most.
    static constexpr int kMostChosen = 3;

    /// Offers different mushrooms on the toggles, which stay on or off. Hides toggles that are left without one.
    void RandomizeAndInitData();
    /// Switches one to three random toggles on, and the others off.
    void Randomize();
    /// Returns the item IDs of the toggles that are on, in their order.
    std::vector<int> ChosenIDs() const;

    FIELDS(MushroomToggleControl, MushroomToggles)

private:
    std::vector<Ref<MushroomToggle>> MushroomToggles;
    /// The first so many toggles have a mushroom.
    int offered_ = 0;
};

} // namespace game
