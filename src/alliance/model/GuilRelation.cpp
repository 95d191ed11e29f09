/*
 * Keeps one relation per alliance id and answers queries by filtering them. Load decides what is
 * worth keeping, so the queries need no check for null or for idle neutral entries. The lists
 * share the stored records instead of copying them.
 */
#include "alliance/model/GuilRelation.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

template <class Test>
std::vector<GuilRelation::Relation> GuilRelation::Those(Test test) const {
    std::vector<Relation> list;
    for (const auto& [guildId, relation] : _guildRelations)
        if (test(*relation)) list.push_back(relation);
    return list;
}

void GuilRelation::Load(const Relation& relation) {
    HOTFIX(Load, relation);
    if (!relation) return;
    // A neutral alliance stays while a request is open in either direction; once both flags are
    // off, its entry goes.
    if (relation->relationType != EGuildRelation::eNeutral || relation->beInvited || relation->inviting)
        _guildRelations.insert_or_assign(relation->packGuildId, relation);
    else
        _guildRelations.erase(relation->packGuildId.Value());
}

void GuilRelation::Load(const std::vector<Relation>& relations) {
    HOTFIX(Load, relations);
    // Applied in order, so the last of several records for one alliance wins.
    for (const Relation& relation : relations) Load(relation);
}

GuilRelation::Relation GuilRelation::GetRelation(int guildId) const {
    HOTFIX(GetRelation, guildId);
    const auto found = _guildRelations.find(guildId);
    return found == _guildRelations.end() ? nullptr : found->second;
}

std::vector<GuilRelation::Relation> GuilRelation::GetGuildList(EGuildRelation type) const {
    HOTFIX(GetGuildList, type);
    return Those([type](const Wire::GuildRelation& relation) { return relation.relationType == type; });
}

std::vector<GuilRelation::Relation> GuilRelation::GetApplicationAlliesList() const {
    HOTFIX(GetApplicationAlliesList);
    // One with requests both ways is listed once.
    return Those([](const Wire::GuildRelation& relation) { return relation.beInvited || relation.inviting; });
}

int GuilRelation::GetRequestAlliesCount() const {
    HOTFIX(GetRequestAlliesCount);
    // Leaves out requests that only this alliance has made.
    return int(Those([](const Wire::GuildRelation& relation) { return relation.beInvited.Value(); }).size());
}
