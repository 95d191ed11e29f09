#pragma once

#include <string>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class FiniteStateChanger;

/// Tells on the main HUD whether the tutorial's chapter is open. It follows the player's buildings by itself; the HUD
/// refreshes it when the quests change.
class NewbieQuestGuidanceItem : public BaseComponent {
public:
    void Refresh();

    void OnCreated() override;

private:
    static std::string CurrentState();

    /// With the states NoQuests, Lock and Unlock.
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};
};
