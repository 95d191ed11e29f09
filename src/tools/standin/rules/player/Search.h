#pragma once

#include <string_view>

#include "engine/assets/AssetNames.h"

namespace Standin {

/// Whether a search for this finds the name of a player or an alliance: in capitals or not.
inline bool IsFoundBy(std::string_view keyword, std::string_view name) {
    return Engine::LowerCase(name).find(Engine::LowerCase(keyword)) != std::string::npos;
}

}  // namespace Standin
