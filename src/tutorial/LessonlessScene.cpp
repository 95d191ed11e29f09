/*
 * Counts the time in which neither a lesson nor a scene change is under way or to be expected, and
 * loads the main scene once a full second has passed. Each object makes five tries at most.
 */
#include "tutorial/LessonlessScene.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManager.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/perform/PerformController.h"

namespace {

/// A lesson that the loss of the connection has broken off begins again when all subsystems are ready.
bool MayLessonCome() {
    const auto& systems = *Subsystems::SystemManager::Instance();
    return !systems.IsGameConnected() || !systems.IsAllSystemReady() ||
           NewbieManager::Instance()->PerformController().IsBusy();
}

}  // namespace

void LessonlessScene::Step() {
    constexpr double Patience = 1;
    SceneManager& scenes = *SceneManager::Instance();
    // One such frame discards the time counted so far, so the second has to pass unbroken.
    if (scenes.IsChangingScene() || MayLessonCome()) {
        _idleSeconds = 0;
        return;
    }
    _idleSeconds += Engine::Runtime::Current().Time().delta;
    if (_idleSeconds < Patience || _triesLeft == 0) return;
    --_triesLeft;
    // If the load does not lead away, the next try waits a whole second again.
    _idleSeconds = 0;
    Debug::Log("No lesson leads on from here, so the player goes to his port", LogTagEx::Newbie);
    scenes.LoadScene(Utility::Scene::SceneType::MainScene);
}
