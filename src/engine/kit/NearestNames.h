#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine::Kit {

/// The known names, those most like this one first: they contain it, or few letters differ, whatever their case.
std::vector<std::string> NearestNames(std::string_view name, std::vector<std::string> known);

}  // namespace Engine::Kit
