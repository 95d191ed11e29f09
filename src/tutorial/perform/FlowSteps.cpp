#include "tutorial/perform/FlowSteps.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/hooks/PluginManager.h"

namespace Utility::Newbie {

Engine::Routine PerformDebug::Execute() {
    HOTFIX_ROUTINE(Execute);
    co_await Engine::NextFixedFrame();
    Debug::LogFormat("[{0}]{1}", setting().ID, Core::EnumText(setting().PerformType()));
}

Engine::Routine PerformTimer::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    co_await Engine::Seconds(setting().MainValue);
}

Engine::Routine PerformTimer::Execute() {
    HOTFIX_ROUTINE(Execute);
}

Engine::Routine PerformWriteFlag::Execute() {
    HOTFIX_ROUTINE(Execute);
    if (auto* const tutorial = GetSubsystem<NewbieSystem>()) tutorial->RequestFinishNewbie(setting().MainValue);
}

Engine::Routine PerformPluginInvoke::Execute() {
    HOTFIX_ROUTINE(Execute);
    Engine::Ref<IPlugin> plugin;
    while (!plugin) {
        plugin = Engine::Service<PluginManager>().GetPlugin(setting().Content);
        co_await Engine::NextFrame();
    }
    co_await plugin->Execute(setting());
}

}  // namespace Utility::Newbie
