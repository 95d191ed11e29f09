#pragma once

#include "captains/Captain.h"
#include "core/types/OrderedMap.h"

/// All captains of the player.
class CaptainGroup {
public:
    Core::OrderedMap<int, std::shared_ptr<Captain>> CaptainDict;  ///< by id

    /// Replaces all. An id that the tables lack or that comes again is logged and passed over.
    void Load(const std::vector<std::shared_ptr<Wire::CaptainInfo>>& captains);
    /// Changes the captain or adds him. Null, with a line in the log, for an id that the tables lack.
    std::shared_ptr<Captain> UpdateCaptain(const Wire::CaptainInfo& captainInfo);
    void DeleteCaptain(int captainID);
    void DeleteAllCaptain();
};
