#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/types/EnumNames.h"

/// The kinds of part, in the order of all lists by kind. In names they are the letters a, e, o and w.
NAMED_ENUM(ShipAvatarType, ShipAvatarType_Armor = 0, ShipAvatarType_Engine = 1, ShipAvatarType_Other = 2,
           ShipAvatarType_Weapon = 3);
NAMED_ENUM(ModelSourceType, ShipBody = 0, ShipAvatar = 1);
NAMED_ENUM(ExportPart, Export_BattleTemplate = 1, Export_ShipyardTemplate = 2);

/// The names of model sources are tokens between underscores: bt001_Lv1, bt001_w_002_lod0.
namespace ShipModelNames {

constexpr std::string_view KindLetters = "aeow";

/// Empty when the name has too few.
std::string_view Token(std::string_view name, int index);
/// The first letter of the second token, in lower case; empty without one.
std::string KindLetter(std::string_view name);
/// Only for exactly one of the letters.
std::optional<ShipAvatarType> KindOf(std::string_view letter);
/// By the beginning of the name; empty when it is that of no type.
std::string_view TypeFolder(std::string_view name);

}  // namespace ShipModelNames
