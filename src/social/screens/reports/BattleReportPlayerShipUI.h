#pragma once

#include <vector>

#include "engine/template/Field.h"

class BattleReportPlayerShipItemUI;

namespace MailExtraData {
class FleetInformation;
}

/// A plain list of a player's ships after a battle.
class BattleReportPlayerShipUI : public Engine::Component {
public:
    /// Adds a row for each kind.
    void Init(const std::vector<MailExtraData::FleetInformation>& ships);
    void CreateItem(int troopID, const MailExtraData::FleetInformation& ship);

private:
    Engine::Field<BattleReportPlayerShipItemUI> ItemUI{this, "ItemUI"};  ///< the template of the rows
};
