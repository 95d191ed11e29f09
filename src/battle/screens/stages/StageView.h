#pragma once

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class BattleSceneEvent;
class FiniteStateChanger;
namespace TableManager {
class PVEStageSetting;
}

/// The selected stage: what it costs, how often it can be played, and whether it is locked.
class StageView : public BaseComponent {
public:
    static constexpr int MostSweeps = 10;  ///< in one go

    void Refresh(const TableManager::PVEStageSetting& value);
    void Refresh();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnStageNews(const BattleSceneEvent& event);

    StringInvokeEvent _stageName{this, "_stageName"};
    StringInvokeEvent _staminaCost{this, "_staminaCost"};
    BoolInvokeEvent _hasPlayTimeLimit{this, "_hasPlayTimeLimit"};
    StringInvokeEvent _playTimeDisplay{this, "_playTimeDisplay"};
    StringInvokeEvent _sweepMaxTime{this, "_sweepMaxTime"};
    BoolInvokeEvent _canSweep{this, "_canSweep"};
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};

    const TableManager::PVEStageSetting* _setting = nullptr;
};
