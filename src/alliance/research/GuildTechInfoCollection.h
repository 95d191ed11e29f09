#pragma once

#include <map>
#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"

class BonusBook;

namespace Subsystems {
class SubsystemBase;
}
namespace TableManager {
class GuildTechSetting;
}

/// One research of the alliance. It is updated in place while the collection has it.
class GuildTechInfoBind {
public:
    explicit GuildTechInfoBind(const Wire::GuildTechInfo& info);

    /// Null when the table lacks it, but never in a collection.
    const TableManager::GuildTechSetting* setting() const { return _setting; }
    /// At its highest level it takes no more donations.
    bool IsComplete() const;

    int techId;
    int level;   ///< 0 before the first
    int energy;  ///< towards the next level

private:
    const TableManager::GuildTechSetting* _setting;
};

/// The alliance's researches, and what they add to the player's attributes: the values of all their levels, or half of
/// that while the building of their group is missing or not active. A record that the tables cannot explain is logged
/// and passed over.
class GuildTechInfoCollection {
public:
    using Tech = std::shared_ptr<GuildTechInfoBind>;

    /// The player and the buildings are those of the owner's manager.
    explicit GuildTechInfoCollection(Subsystems::SubsystemBase& owner);
    ~GuildTechInfoCollection();

    /// Also takes back what they added.
    void Clear();
    /// One that is there already is an error.
    void AddRange(const std::vector<std::shared_ptr<Wire::GuildTechInfo>>& collection);
    /// Updates or inserts it. Null when it is passed over.
    Tech Add(const Wire::GuildTechInfo& updatedTechInfo);

    /// Null when there is none.
    Tech Get(int techId) const;
    /// Empties the list first; in the order of their coming.
    void GetGroupTechInfo(int groupId, std::vector<Tech>& list) const;
    int GetTotalLevel() const;
    /// A new connection knows none until they are loaded.
    bool IsEmpty() const { return _dicGuildTech.empty(); }
    /// None of them takes donations.
    bool IsComplete() const;
    int GetTotalLevelByGroup(int group) const;
    /// What the research adds at present.
    float operator[](int techId) const;

    void RecalculateGuildTech(int id);
    /// All of them, after a change of the buildings.
    void RecheckGuildBuildActive();

private:
    bool IsPowered(const TableManager::GuildTechSetting& tech) const;

    Subsystems::SubsystemBase& _owner;
    std::vector<Tech> _dicGuildTech;
    std::map<int, float> _dicTechValue;
    std::unique_ptr<BonusBook> _bonuses;
};
