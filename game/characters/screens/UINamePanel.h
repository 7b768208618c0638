#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/records/Engine.h"

namespace game {

/// Asks a new account for its name. Once the server has taken it, the account gets its first saved game.
class UINamePanel final : public Component {
public:
    void OnCreated() override;
    void OnShown() override;

    FIELDS(UINamePanel, nameInputField, OKButton)

private:
    void OnOKButtonClick();
    void UpdateName(int userID, const std::string& name);
    void MakeSavedGame(const std::string& name);

    Ref<InputField> nameInputField;
    Ref<Button> OKButton;
};

} // namespace game
