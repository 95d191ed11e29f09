#pragma once

#include "battle/scene/entry/BattlePhase.h"

namespace GameLogic {
class ClientUnitCreateEvent;
}
class ModuleEventPasser;

/// Gives the units of the battle their views, and takes them back.
class BattleUnitViews : BattlePhase {
public:
    explicit BattleUnitViews(const BattlePhase& phase) : BattlePhase(phase) {}

    void OnClientUnitCreateEvent(GameLogic::ClientUnitCreateEvent& event);
    void OnClientUnitCreateEvent_Pass(const ModuleEventPasser& passer);
    void GiveBack();

private:
    void DoClientUnitCreate(const GameLogic::ClientUnitCreateEvent& event);
};
