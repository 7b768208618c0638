#pragma once

#include "game/designdata/Localization.h"
#include "game/exploration/scene/objects/RoomObject.h"

// The objects and characters that offer the interact button. All but the merchant stand in the hall.

namespace game {

/// Shows its name, gives the player the interact button, and takes it away when the player leaves.
class Station : public RoomObject {
protected:
    void Init() override;
    void Do() override;
    void DoExit() override;

private:
    virtual const std::string& Name() const = 0;
    virtual void OnInteractButtonClick() = 0;
    /// Returns true if the button stays after a press, until the station's question is answered.
    virtual bool KeepsButton() const { return false; }
    /// Closes the window that the station has opened.
    virtual void Leave() {}
};

/// The storage that all roles share.
class Weapon final : public Station {
public:
    FIELDS(Weapon)

private:
    const std::string& Name() const override { return Localization::TEXT_STORAGE_NAME(); }
    void OnInteractButtonClick() override;
    void Leave() override;
};

/// Strengthens and refines equipment.
class WeaponSeller final : public Station {
public:
    FIELDS(WeaponSeller)

private:
    const std::string& Name() const override { return Localization::TEXT_WEAPONSELLER_NAME(); }
    void OnInteractButtonClick() override;
    void Leave() override;
};

/// The gamble store.
class Playstation final : public Station {
public:
    FIELDS(Playstation)

private:
    const std::string& Name() const override { return Localization::TEXT_GAMBLE_NAME(); }
    void OnInteractButtonClick() override;
    void Do() override;
    void Leave() override;
};

/// Sells the next level for experience.
class Rapper final : public Station {
public:
    FIELDS(Rapper)

private:
    const std::string& Name() const override { return Localization::TEXT_RAPPER_NAME(); }
    void OnInteractButtonClick() override;
    void Leave() override;
};

/// Leads to the role screen.
class Refrigerator final : public Station {
public:
    FIELDS(Refrigerator)

private:
    const std::string& Name() const override { return Localization::TEXT_REFRIGERATOR_NAME(); }
    bool KeepsButton() const override { return true; }
    void OnInteractButtonClick() override;
    void Do() override;
};

/// The store of a floor.
class MysticalMerchant final : public Station {
public:
    FIELDS(MysticalMerchant)

private:
    const std::string& Name() const override { return Localization::TEXT_MYSTICALMERCHANT_NAME(); }
    void OnInteractButtonClick() override;
    void Leave() override;
};

/// The dog with the lucky wheel.
class Corgi final : public Station {
public:
    FIELDS(Corgi)

private:
    const std::string& Name() const override { return Localization::TEXT_CORGI_NAME(); }
    void OnInteractButtonClick() override;
    void Do() override;
};

/// Offers a video that pays diamonds.
class TV final : public Station {
public:
    FIELDS(TV)

private:
    const std::string& Name() const override { return Localization::TEXT_TV_NAME(); }
    bool KeepsButton() const override { return true; }
    void OnInteractButtonClick() override;
    void Do() override;
};

/// Opens the window in which one piece of equipment is purified. That uses it up.
class PurifyAltar : public RoomObject {
public:
    FIELDS(PurifyAltar)

protected:
    void Do() override;
    void DoExit() override;
};

// Two stations that only log a touch.

class Medicine : public RoomObject {
public:
    FIELDS(Medicine)

protected:
    void Do() override;
};

class Storagebox : public RoomObject {
public:
    FIELDS(Storagebox)

protected:
    void Do() override;
};

} // namespace game
