/*
 * Stops the battlefield's time group when enabled and restores its scale when disabled. A shown
 * victory deactivates the object.
 */
#include "battle/screens/stages/PVEBootstrap.h"

#include "app/CommonNames.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StageEvents.h"
#include "services/time/TimeManager.h"

ENGINE_COMPONENT(PVEBootstrap);

void PVEBootstrap::OnEnabled() {
    HOTFIX(OnEnabled);
    const auto battleTime = TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    // Must be read before the scale is set to 0, or the restore would leave the time standing.
    _timeScale = battleTime->TimeScale();
    battleTime->SetTimeScale(0);
    RegisterListener<OnShowVictoryEvent>([this] { GetObject().SetActive(false); });
}

void PVEBootstrap::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    // The manager may already be gone when this component is disabled.
    if (auto* const time = TimeManager::Instance())
        time->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup)->SetTimeScale(_timeScale);
}
