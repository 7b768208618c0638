#pragma once

#include "game/exploration/scene/objects/RoomObject.h"

#include "engine/base/EnumNames.h"

namespace game {

/// The objects and characters that offer the interact button. All but the merchant stand in the hall.
enum class StationType { Weapon, WeaponSeller, Playstation, Rapper, Refrigerator, MysticalMerchant, Corgi, TV };
ENUM_NAMES(StationType, Weapon, WeaponSeller, Playstation, Rapper, Refrigerator, MysticalMerchant, Corgi, TV)

class Station : public RoomObject {
public:
    FIELDS(Station, type)

protected:
    void Init() override;
    void Do() override;
    void DoExit() override;

private:
    StationType type = StationType::Rapper;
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
