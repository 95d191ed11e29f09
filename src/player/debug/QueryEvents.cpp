/*
 * Copies the server's answers to the ability and power-detail queries into events for the bus.
 * Both Alloc functions empty the event they get from Allocate before filling it, so that nothing
 * from an earlier use can stand beside the new answer.
 */
#include "player/debug/QueryEvents.h"

CommonUtility::EventSystem::Counted<EventQueryAbilityState> EventQueryAbilityState::Alloc(
    const Wire::MSG_GS2CL_PM_QUERY_PLAYER_ABILITY_NOTIFY& notify) {
    const auto append = [](List& list, const Wire::AbilityInfoList& abilities, EAbilitySource source) {
        for (const auto& info : abilities.data)
            list.push_back({source, info->type, EAbilityTarget(info->target.Value()), info->value});
    };
    auto event = Allocate();
    event->ClearQueryData();
    // The smaller of the two sizes bounds the loop, so a message with more or fewer lists than the
    // event has slots stays in range. Each ability is stored twice, under its source and in the
    // joint list.
    for (std::size_t i = 0; i < std::min(event->AbilityFromSources.size(), notify.infoListOfSources.size()); ++i) {
        append(event->AbilityFromSources[i], *notify.infoListOfSources[i], EAbilitySource(i));
        append(event->AbilityList, *notify.infoListOfSources[i], EAbilitySource(i));
    }
    // These lists are not sorted by source, so eBEGIN merely fills the field.
    for (std::size_t i = 0; i < std::min(event->AbilityFromQueries.size(), notify.infoListOfQueries.size()); ++i)
        append(event->AbilityFromQueries[i], *notify.infoListOfQueries[i], EAbilitySource::eBEGIN);
    return event;
}

void EventQueryAbilityState::ClearQueryData() {
    AbilityFromQueries = {};
    AbilityFromSources = {};
    AbilityList.clear();
}

CommonUtility::EventSystem::Counted<EventQueryPowerDetailState> EventQueryPowerDetailState::Alloc(
    const Detail& response) {
    auto event = Allocate();
    // The event gets a Detail object of its own, so it does not depend on how long the response
    // lives.
    event->QueryResponse = std::make_shared<Detail>(response);
    event->ClientCaptain.clear();
    event->ClientCaptainSkill.clear();
    event->ClientCities.clear();
    event->ClientParts.clear();
    event->ClientShips.clear();
    event->ClientTalent.clear();
    event->ClientTech.clear();
    return event;
}
