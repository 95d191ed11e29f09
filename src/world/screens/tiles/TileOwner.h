#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Engine {
class Component;
class SceneObject;
}  // namespace Engine
class TileInfo;
class Troop;
class WorldBuildingReinforcePlayerItem;
enum class EGuildRelation : int;
enum class ETroopType : std::int32_t;

/// What the windows about places on the map do alike.
namespace TileOwner {

/// eOwn for the player's own alliance; eNeutral for none and while he has none himself.
EGuildRelation RelationTo(int guildId);
/// Opens the player's profile once it is known, if the window is still there.
void ShowProfile(Engine::Component& window, const std::string& name);
/// The player's troop of this type that has arrived there; null without one.
std::shared_ptr<Troop> OwnTroop(const TileInfo* tile, ETroopType type);
/// Opens the panel with its card, or closes it when there is none.
void ShowOwnTroop(const TileInfo* tile, ETroopType type, Engine::SceneObject& panel,
                  WorldBuildingReinforcePlayerItem& card);

}  // namespace TileOwner
