#pragma once

#include "world/screens/alerts/AlertRow.h"

namespace TableManager {
class ResourceFieldSetting;
}

/// Warns of a gatherer who heads for a tile on which a troop of the player gathers, and leads to that troop.
class AlertConflictItem : public AlertRow {
public:
    void Refresh(const Packet& packet) override;

    void OnClickGotoTroop();

private:
    /// Its name and size; null when the tables lack it.
    const TableManager::ResourceFieldSetting* Tile() const;
};
