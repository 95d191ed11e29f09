#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

enum class EGuildRelation : std::int32_t;

/// How an alliance stands with others. A neutral one is known only while either has asked the other to be its ally.
class GuilRelation {
public:
    using Relation = std::shared_ptr<Wire::GuildRelation>;

    /// Adds, replaces or removes.
    void Load(const Relation& relation);
    /// Those that are not in the list stay.
    void Load(const std::vector<Relation>& relations);

    /// Null for an unknown one.
    Relation GetRelation(int guildId) const;
    std::vector<Relation> GetGuildList(EGuildRelation type) const;
    /// Open requests in both directions.
    std::vector<Relation> GetApplicationAlliesList() const;
    /// Alliances that wait for an answer to their request.
    int GetRequestAlliesCount() const;

private:
    template <class Test>
    std::vector<Relation> Those(Test test) const;

    Core::OrderedMap<int, Relation> _guildRelations;
};
