#pragma once

#include <string>
#include <string_view>

// How the server keeps secrets, so that its files open no account to whoever reads them.

namespace server {

/// For what is random and long anyway: tokens, device IDs.
std::string Digest(std::string_view secret);

/// For passwords: salted, and slow to try out.
std::string HashPassword(std::string_view password);
bool IsPassword(std::string_view password, std::string_view hash);

} // namespace server
