/*
 * Tells the windows of map places how an alliance stands to the player, and opens a player's
 * profile or the card of the player's own troop for them. Nothing is kept between calls, as the
 * subsystems are looked up afresh each time. ShowProfile alone finishes later, when its request is
 * answered.
 */
#include "world/screens/tiles/TileOwner.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/TileInfo.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"

EGuildRelation TileOwner::RelationTo(int guildId) {
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const DetailGuildInfo* const own = alliances ? alliances->GuildInfo() : nullptr;
    // A missing subsystem, no alliance of his own and no relation on record all end as eNeutral,
    // so a caller cannot tell them apart.
    if (!own) return EGuildRelation::eNeutral;
    if (own->GuildId == guildId) return EGuildRelation::eOwn;
    const auto relation = own->GetRelation(guildId);
    return relation ? relation->relationType.As<EGuildRelation>() : EGuildRelation::eNeutral;
}

void TileOwner::ShowProfile(Engine::Component& window, const std::string& name) {
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // Captures nothing, so it can run after this call has returned. Info that is not fresh still
    // opens the window, which is told so by the inverted flag; without info, isFresh only selects
    // the hint.
    const auto show = [](bool isFresh, const PlayerSystem::MiniInfo& info) {
        if (!info) return HintManager::PushHintMessage(isFresh ? "{Message_100120}" : "{Message_100046}");
        UIManager::Instance()->Show(UIName::PlayerInfoUI,
                                    std::make_shared<PlayerInfoUI::PlayerInfoInitData>(info, !isFresh, false));
    };
    window.StartRoutine(player->RequestPlayerInfo(name, {&window, show}));
}

std::shared_ptr<Troop> TileOwner::OwnTroop(const TileInfo* tile, ETroopType type) {
    const auto* const fleets = GetSubsystem<FleetSystem>();
    return tile && fleets ? fleets->GetArrivedTroopByPosition(tile->X(), tile->Y(), type) : nullptr;
}

void TileOwner::ShowOwnTroop(const TileInfo* tile, ETroopType type, Engine::SceneObject& panel,
                             WorldBuildingReinforcePlayerItem& card) {
    const auto troop = OwnTroop(tile, type);
    panel.SetActive(troop != nullptr);
    // The name must be the player's own, because SetFleetInfo compares it with his and shows
    // captains only on a match.
    if (troop) card.SetFleetInfo(NeedSubsystem<PlayerSystem>().PlayerName().Value(), *troop);
}
