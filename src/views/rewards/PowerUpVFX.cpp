/*
 * Plays an effect with the gained amount when the player's total power rises. OnStart subscribes
 * to the power and to the pause event; OnPowerChange passes rises on to AddPowerEvent, which
 * checks the pause flag and the scene before it plays.
 */
#include "views/rewards/PowerUpVFX.h"

#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "views/rewards/PowerUpPauseEvent.h"

ENGINE_COMPONENT(PowerUpVFX);

void PowerUpVFX::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<PowerUpPauseEvent>([this](PowerUpPauseEvent& event) { SetPause(event.Pause); });
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (player) _powerListener = player->TotalPower().AddValueChangeListener(&PowerUpVFX::OnPowerChange, this);
}

void PowerUpVFX::OnPowerChange(const PowerChange& change) {
    HOTFIX(OnPowerChange, change);
    // A rise from 1200 to 1500 passes on 300; a fall passes on nothing.
    if (change.Value() > change.LastValue()) AddPowerEvent(change.Value() - change.LastValue());
}

void PowerUpVFX::SetPause(bool isPause) {
    HOTFIX(SetPause, isPause);
    _isPause = isPause;
    if (_isPause && PowerAnimator) PowerAnimator->Stop();
}

void PowerUpVFX::AddPowerEvent(std::int64_t addPower) {
    HOTFIX(AddPowerEvent, addPower);
    using Utility::Scene::SceneType;
    // Rises during a pause are dropped, not saved up for its end.
    if (_isPause || !PowerAnimator) return;
    // Stopping first lets a rise during a running effect start it afresh. In other scenes it only
    // ends the running one.
    PowerAnimator->Stop();
    const SceneType scene = Utility::Scene::SceneManager::Instance()->CurrentSceneType();
    if (scene != SceneType::MainScene && scene != SceneType::WorldScene) return;
    PowerAnimator->GetObject().SetActive(true);
    PowerAnimator->Play();
    if (PowerText) PowerText->SetText("+" + ORVUtility::ConvertIntToStringWithCommas(addPower));
}

void PowerUpVFX::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    if (PowerAnimator) PowerAnimator->Stop();
}

void PowerUpVFX::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // The listener was registered with this object, so it must go before the object does.
    if (_powerListener) _powerListener->Unregister();
}
