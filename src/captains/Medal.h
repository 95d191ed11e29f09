#pragma once

#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

/// The player's medals of one captain, hired or not. They are shown as items, but are not in the inventory.
class Medal {
public:
    Medal(int id, int count) : ID(id), Count(count) {}

    int ID;  ///< of the captain
    int Count;

    /// Takes the count if it is present.
    void Update(const Wire::MedalInfo& medalInfo);
};

/// All medals of the player.
class MedalGroup {
public:
    Core::OrderedMap<int, std::shared_ptr<Medal>> MedalDict;  ///< by captain

    /// Null when he never had any.
    std::shared_ptr<Medal> GetMedal(int captainID) const;
    /// Replaces all. An id that comes again is logged and passed over.
    void Load(const std::vector<std::shared_ptr<Wire::MedalInfo>>& medals);
    /// Changes the stack or adds it.
    std::shared_ptr<Medal> UpdateMedal(const Wire::MedalInfo& medalInfo);
};
