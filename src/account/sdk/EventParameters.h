#pragma once

#include <map>
#include <string>
#include <variant>

namespace OrvSdk {

/// What an attribution or app event tells besides its name.
using EventParameters = std::map<std::string, std::variant<int, std::string>>;

}  // namespace OrvSdk
