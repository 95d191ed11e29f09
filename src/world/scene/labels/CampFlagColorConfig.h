#pragma once

#include <optional>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

class DetailGuildInfo;

/// The colours of labels, flags and ground on the world map, by what their owners are to the player.
class CampFlagColorConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<Engine::Color> myColor{this, "myColor"};  ///< the player's own, which callers look for first
    Engine::Field<Engine::Color> myGuildColor{this, "myGuildColor"};
    Engine::Field<Engine::Color> friendColor{this, "friendColor"};
    Engine::Field<Engine::Color> allianceColor{this, "allianceColor"};
    Engine::Field<Engine::Color> enemyColor{this, "enemyColor"};
    Engine::Field<Engine::Color> otherColor{this, "otherColor"};

    /// For what belongs to this alliance, or to nobody (0). Nothing for a relation without a colour: then a label keeps
    /// the one that it has.
    std::optional<Engine::Color> RelationColor(int guildId) const;
    /// The same for callers that ask for many at once. The player's alliance is null while he has none.
    std::optional<Engine::Color> RelationColor(int guildId, const DetailGuildInfo* ownGuild) const;
};
