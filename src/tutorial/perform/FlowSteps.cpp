/*
 * Holds the steps that log, wait, request a flag or wait for another lesson. They take their
 * arguments from the bound table row, and their group awaits them one after the other.
 */
#include "tutorial/perform/FlowSteps.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/perform/PerformController.h"

namespace Utility::Newbie {

Engine::Routine PerformDebug::Execute() {
    HOTFIX_ROUTINE(Execute);
    co_await Engine::NextFixedFrame();
    Debug::LogFormat("[{0}]{1}", setting().ID, Core::EnumText(setting().PerformType()));
}

Engine::Routine PerformTimer::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    // Timers of 2 and 3 seconds in one group add up to 5, because a group awaits its
    // initialisations in turn.
    co_await Engine::Seconds(setting().MainValue);
}

Engine::Routine PerformTimer::Execute() {
    HOTFIX_ROUTINE(Execute);
}

Engine::Routine PerformWriteFlag::Execute() {
    HOTFIX_ROUTINE(Execute);
    if (auto* const tutorial = GetSubsystem<NewbieSystem>()) tutorial->RequestFinishNewbie(setting().MainValue);
}

Engine::Routine PerformWaitTeach::Execute() {
    HOTFIX_ROUTINE(Execute);
    const int teachId = setting().MainValue;
    // ContainsTeach looks at the waiting queue alone, so the lesson that holds this step does not
    // count.
    const PerformController& runner = NewbieManager::Instance()->PerformController();
    while (!runner.ContainsTeach(teachId)) co_await Engine::NextFrame();
}

}  // namespace Utility::Newbie
