#pragma once

#include <string>
#include <string_view>

// The server stores secrets only as hashes, so that a copy of its database opens no account.

namespace server {

/// A fast hash, for secrets that are long and random: tokens and device IDs.
std::string Digest(std::string_view secret);

/// A salted and deliberately slow hash, for passwords.
std::string HashPassword(std::string_view password);
bool IsPassword(std::string_view password, std::string_view hash);

} // namespace server
