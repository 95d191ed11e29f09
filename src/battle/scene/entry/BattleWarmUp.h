#pragma once

#include <string>
#include <vector>

#include "battle/scene/entry/BattlePhase.h"
#include "engine/loop/Routine.h"

/// Makes what the battle will show once, so that the fight itself only takes it from the pools.
class BattleWarmUp : BattlePhase {
public:
    /// Counts each load on the way.
    BattleWarmUp(const BattlePhase& phase, int& loadingCount) : BattlePhase(phase), _loadingCount(loadingCount) {}

    Engine::Routine DoLoadUnitTemplate();
    bool IsOver() const { return _unitTemplateLoadFinish && _effectPreloadFinish; }

private:
    using UnitPair = GameLogic::BattleModuleDriver::UnitPair;

    void DoCreateCachedTemplate();
    void WarmUpUnits(const std::vector<UnitPair>& pairs);
    void PreloadEffects();
    void EffectPreloadDone();
    void PreloadShips(const std::vector<UnitPair>& pairs);
    void DoCheckAvatarLoadDone();

    int& _loadingCount;
    bool _unitTemplateLoadFinish = false, _effectPreloadFinish = false;
    int _totalEffectCount = 0, _totalShipDataCount = 0;  ///< still on their way
    std::vector<std::string> _cachedEffectPath;          ///< as often as there may be a player for it
};
