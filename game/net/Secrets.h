#pragma once

#include <string>
#include <string_view>

namespace game {

/// A message's text for the log: without passwords, tokens and device IDs, which open accounts. The text
/// need not be sound JSON, and the names may stand in texts within texts.
std::string HideSecrets(std::string_view text);

} // namespace game
