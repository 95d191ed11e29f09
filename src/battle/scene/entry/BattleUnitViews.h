#pragma once

#include "battle/driver/core/BattleModuleClientDriver.h"
#include "engine/object/Tracked.h"

namespace GameLogic {
class ClientUnitCreateEvent;
}
class ModuleEventPasser;

/// Gives the units of a battle their views, and takes them back: in the battle's scene, and wherever developers watch a
/// battle of their own. The simulation asks inside its step; the view comes in a later frame.
///
///     BattleUnitViews _views;
///
///     _views.Listen(*driver);  // before the battle has units; again for each further battle
///     ...
///     _views.GiveBack(*driver);  // before the driver ends
class BattleUnitViews : public Engine::Tracked {
public:
    void Listen(GameLogic::BattleModuleClientDriver& driver);
    /// Also ends the listening.
    void GiveBack(GameLogic::BattleModuleClientDriver& driver);

private:
    void OnClientUnitCreateEvent(GameLogic::ClientUnitCreateEvent& event);
    void OnClientUnitCreateEvent_Pass(const ModuleEventPasser& passer);
    void DoClientUnitCreate(const GameLogic::ClientUnitCreateEvent& event);

    bool _isListening = false;  ///< to the process-wide bus, where each request comes again
};
