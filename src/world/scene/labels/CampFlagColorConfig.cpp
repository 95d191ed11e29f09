/*
 * Turns an alliance id into the colour of its relation to the player. The short overload looks up
 * the player's alliance and passes it to the other, which decides.
 */
#include "world/scene/labels/CampFlagColorConfig.h"

#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/template/AssetFields.h"
#include "protocol/messages/Alliance.h"

ENGINE_ASSET(CampFlagColorConfig);

std::optional<Engine::Color> CampFlagColorConfig::RelationColor(int guildId) const {
    const auto* const alliances = GetSubsystem<GuildSystem>();
    return RelationColor(guildId, alliances ? alliances->GuildInfo() : nullptr);
}

std::optional<Engine::Color> CampFlagColorConfig::RelationColor(int guildId, const DetailGuildInfo* ownGuild) const {
    // A player without an alliance has no relations, so every id gets the neutral colour.
    if (!ownGuild) return otherColor;
    if (guildId == ownGuild->GuildId) return myGuildColor;
    const auto relation = ownGuild->GetRelation(guildId);
    // An alliance with no relation entry counts as neutral and gets otherColor too.
    switch (relation ? relation->relationType.As<EGuildRelation>() : EGuildRelation::eNeutral) {
        case EGuildRelation::eNeutral:
            return otherColor;
        case EGuildRelation::eFriendly:
            return friendColor;
        case EGuildRelation::eHostile:
            return enemyColor;
        case EGuildRelation::eAlliance:
            return allianceColor;
        default:
            return std::nullopt;
    }
}
