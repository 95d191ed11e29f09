#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Tracked.h"

class PlayerSystem;

namespace Subsystems {
class SubsystemBase;
}

/// What one subsystem has added to the player's attributes, listed by source: a buff, a building, a research.
///
/// Taking back removes exactly the amounts that were added, whatever has become of their source, and nothing that a
/// reset of the attributes has removed already. So a subsystem may take everything back before each load. Without a
/// player nothing is booked, and the end of the book takes nothing back.
///
///     _bonuses->TakeBack(building.Id);
///     _bonuses->AddAbility(building.Id, abilityId, building.IsActive ? 1.f : 0.5f);
class BonusBook {
public:
    using Source = std::uint64_t;

    /// The player is the one of the owner's manager.
    explicit BonusBook(Subsystems::SubsystemBase& owner) : _owner(owner) {}

    /// On top of what the source has added already.
    void Add(Source source, int attributeId, float amount);
    /// A share of the ability's first value. One that the tables lack is logged.
    void AddAbility(Source source, int abilityId, float share = 1);
    void TakeBack(Source source);
    void TakeBackAll();

private:
    struct Entry {
        Source source;
        int attributeId;
        float amount;
    };

    /// Null without one. Forgets the entries that his attributes no longer hold.
    PlayerSystem* PresentPlayer();

    Subsystems::SubsystemBase& _owner;
    std::vector<Entry> _entries;
    // Whose attributes hold the entries, and since which reset.
    Engine::Ref<Engine::Tracked> _player;
    int _resetCount = 0;
};
