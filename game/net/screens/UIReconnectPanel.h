#pragma once

#include "engine/ui/Button.h"
#include "game/records/Engine.h"

namespace game {

/// Offers to reconnect when the server has stopped answering.
class UIReconnectPanel final : public Component {
public:
    void OnCreated() override;

    FIELDS(UIReconnectPanel, buttonReconnect)

private:
    void OnReconnectButtonClick();

    Ref<Button> buttonReconnect;
};

} // namespace game
