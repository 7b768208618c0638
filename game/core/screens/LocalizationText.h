#pragma once

#include "game/records/Engine.h"

#include "engine/scene/Component.h"

namespace game {

/// Sets the Text of its object, or the placeholder of its InputField, to a term's translation whenever it is shown.
///
///     Text: {size: title}
///     LocalizationText: {Term: UI_FEEDBACKTITLE}
class LocalizationText final : public Component {
public:
    std::string Term;

    void OnShown() override;

    FIELDS(LocalizationText, Term)
};

} // namespace game
