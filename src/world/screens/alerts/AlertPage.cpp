/*
 * Gives the alert lists their common behaviour: they refresh when enabled and at each alert event
 * until disabled, and sort packets through Approaching. What a refresh does is left to the derived
 * page.
 */
#include "world/screens/alerts/AlertPage.h"

#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/WorldMapEvents.h"
#include "protocol/messages/WorldMap.h"
#include "ui/lists/ListScrollRect.h"

void AlertPage::OnEnabled() {
    HOTFIX(OnEnabled);
    Refresh();
    RegisterListener<OnAlertNotifyEvent>([this] { Refresh(); });
}

void AlertPage::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

AlertSystem::Packets AlertPage::Approaching(std::initializer_list<ETroopType> types, Gatherers gatherers) {
    AlertSystem::Packets packets, gathering;
    const auto* const alerts = GetSubsystem<AlertSystem>();
    if (!alerts) return packets;
    for (const ETroopType type : types) alerts->GetPacketsByType(type, packets);

    const auto* const guilds = GetSubsystem<GuildSystem>();
    const bool isMember = guilds && guilds->IsJoinGuild();
    alerts->GetPacketsByType(ETroopType::eGATHER_RESOURCE, gathering);
    for (const Packet& packet : gathering) {
        // The guild system is used here without a null test because isMember is true only if it
        // exists. A gatherer in conflict is no friend, even from the same alliance.
        const bool isFriend = isMember && !IsConflict(*packet) && packet->senderGuildId == guilds->GuildInfo()->GuildId;
        // Puts each gatherer in exactly one of the two groups: a stranger has isFriend false,
        // which equals the comparison when Hostile is asked for.
        if (isFriend == (gatherers == Gatherers::Friendly)) packets.push_back(packet);
    }
    return packets;
}

bool AlertPage::IsConflict(const Wire::InformationCenterPacket& packet) {
    return ETroopType(packet.troopType.Value()) == ETroopType::eGATHER_RESOURCE && packet.target &&
           (packet.target->type == EBattleTargetType::eResourceTileAlert ||
            packet.target->type == EBattleTargetType::eSuperResourceTileAlert);
}
