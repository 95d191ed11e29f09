#pragma once

#include <string>

namespace Engine {
class Component;
}
enum class EGuildRelation : int;

/// What the windows about places of other players do alike.
namespace TileOwner {

/// eOwn for the player's own alliance; eNeutral for none and while he has none himself.
EGuildRelation RelationTo(int guildId);
/// Opens the player's profile once it is known, if the window is still there.
void ShowProfile(Engine::Component& window, const std::string& name);

}  // namespace TileOwner
