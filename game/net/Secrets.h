#pragma once

#include <string>
#include <string_view>

namespace game {

/// Returns a message's text for the log, with passwords, tokens and device IDs masked. It also handles invalid JSON,
/// and JSON nested in strings.
std::string HideSecrets(std::string_view text);

} // namespace game
