/*
 * Takes apart names whose tokens are joined by underscores, and maps them to a kind or a folder;
 * what does not match gives an empty result.
 */
#include "ships/scene/models/authoring/ShipModelNames.h"

#include "core/config/ConstantDefine.h"
#include "engine/assets/AssetNames.h"

namespace ShipModelNames {

// In "ab_Cd_e" index 1 gives "Cd" and index 3 nothing. The result is a view into the name and must
// not outlive it.
std::string_view Token(std::string_view name, int index) {
    for (; index > 0; --index) {
        const std::size_t end = name.find('_');
        if (end == name.npos) return {};
        name.remove_prefix(end + 1);
    }
    return name.substr(0, name.find('_'));
}

std::string KindLetter(std::string_view name) {
    return Engine::LowerCase(Token(name, 1).substr(0, 1));
}

// The position in KindLetters is the enum's value, so both must keep the same order. The size is
// checked because an empty text would be found at position 0.
std::optional<ShipAvatarType> KindOf(std::string_view letter) {
    const std::size_t kind = letter.size() == 1 ? KindLetters.find(letter) : KindLetters.npos;
    return kind == KindLetters.npos ? std::nullopt : std::optional(ShipAvatarType(kind));
}

std::string_view TypeFolder(std::string_view name) {
    constexpr std::pair<std::string_view, std::string_view> Folders[] = {{ConstData::DestroyerPrefix, "Destroyer"},
                                                                         {ConstData::AircraftPrefix, "AircraftCarrier"},
                                                                         {ConstData::SubmarinePrefix, "Submarine"},
                                                                         {ConstData::BattlePrefix, "BattleShip"}};
    for (const auto& [prefix, folder] : Folders)
        if (name.starts_with(prefix)) return folder;
    return {};
}

}  // namespace ShipModelNames
