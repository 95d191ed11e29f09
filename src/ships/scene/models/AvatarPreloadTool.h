#pragma once

#include "engine/object/Callback.h"

namespace GameLogic {
enum class UnitType;
}

/// Loads the models of all warships in normal detail ahead of their use.
class AvatarPreloadTool : public Engine::Tracked {
public:
    static inline int s_avaliableLevel = 10;

    /// Calls back once, when all levels up to the available one have arrived or were found missing.
    void Load(Engine::Callback<void()> onComplete);
    void LoadAvatarData(GameLogic::UnitType unitType, int level);
    void OnLoadComplete();

private:
    void CountOneDone();

    Engine::Callback<void()> _onComplete;
    int _outstanding = 0;
};
