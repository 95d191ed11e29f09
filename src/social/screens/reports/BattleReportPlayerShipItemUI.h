/*
 * A row for one kind of ship, filled by Init and able to rewrite its debug line later without the
 * mail record. For that it keeps a single number and its subscription to the debug switch.
 */
#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class SpriteSwitcher;

namespace Engine {
class Text;
}
namespace MailExtraData {
class FleetInformation;
}

/// How a player's ships of one kind fared.
class BattleReportPlayerShipItemUI : public BaseComponent {
public:
    void Init(int shipID, const MailExtraData::FleetInformation& fleetInfo);

private:
    void OnDebugInfo(bool previous, bool current);

    Engine::Field<SpriteSwitcher> ShipIcon{this, "ShipIcon"};
    Engine::Field<Engine::Text> Level{this, "Level"};
    Engine::Field<Engine::Text> AliveCountText{this, "AliveCountText"};
    Engine::Field<Engine::Text> KillCountText{this, "KillCountText"};
    Engine::Field<Engine::Text> HurtCountText{this, "HurtCountText"};
    Engine::Field<Engine::Text> DeadCountText{this, "DeadCountText"};
    Engine::Field<Engine::Text> BattleDamageText{this, "BattleDamageText"};  ///< for developers

    // The damage from the latest Init, kept because OnDebugInfo has no access to the record.
    int _battleDamage = 0;
    // Null until the first Init, which tests it so that later calls do not subscribe again.
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
};
