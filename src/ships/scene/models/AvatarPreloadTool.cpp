/*
 * Requests every pairing of level and warship type and counts the answers in _outstanding,
 * reporting once when the count is back at 0.
 */
#include "ships/scene/models/AvatarPreloadTool.h"

#include "battle/UnitType.h"
#include "engine/script/Hotfix.h"
#include "ships/scene/models/AvatarResourceManager.h"

void AvatarPreloadTool::Load(Engine::Callback<void()> onComplete) {
    HOTFIX(Load, onComplete);
    using enum GameLogic::UnitType;
    _onComplete = std::move(onComplete);
    ++_outstanding;  // what is kept answers at once, and must not end the load before all is asked for
    for (int level = 1; level <= s_avaliableLevel; ++level)
        for (const auto type : {Battleship, AircraftCarrier, Destroyer, Submarine}) LoadAvatarData(type, level);
    CountOneDone();
}

void AvatarPreloadTool::LoadAvatarData(GameLogic::UnitType unitType, int level) {
    HOTFIX(LoadAvatarData, unitType, level);
    // Counted before the request, because a kept model may answer within the call.
    ++_outstanding;
    AvatarResourceManager::Instance()->GetAvatarData(unitType, level, {this, &AvatarPreloadTool::CountOneDone});
}

void AvatarPreloadTool::CountOneDone() {
    HOTFIX(CountOneDone);
    if (--_outstanding == 0) OnLoadComplete();
}

void AvatarPreloadTool::OnLoadComplete() {
    HOTFIX(OnLoadComplete);
    // The member is emptied before the call, so a callback that starts another Load does not lose
    // the new one.
    std::exchange(_onComplete, {})();
}
