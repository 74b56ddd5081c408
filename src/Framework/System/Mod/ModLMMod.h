// The client of the service through which players share their mods.
#pragma once
#include <functional>
#include <string>

namespace ModLMMod {
using Account = std::function<void(const std::string& rid, const std::string& pwd)>;

// Hands over the account to log in with, as soon as there is one.
inline std::function<void(Account)> loginProvider;

void setBaseUrl(const std::string& url);
}  // namespace ModLMMod
