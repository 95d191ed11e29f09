#include "tutorial/perform/FlowSteps.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Component.h"
#include "engine/script/Hotfix.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/hooks/PluginManager.h"

namespace Utility::Newbie {

namespace {

/// A hook may go before its routine has ended, so it runs that by itself. The routine also ends with this object.
class HookRun {
public:
    HookRun(IPlugin& plugin, const TableManager::PerformSetting& setting)
        : _routine(dynamic_cast<Engine::Component&>(plugin).StartRoutine(Run(plugin.Execute(setting), _failure))) {}
    ~HookRun() { _routine.Stop(); }

    /// Throws what the hook has thrown.
    Engine::Routine WaitForEnd() const {
        co_await _routine;
        if (*_failure) std::rethrow_exception(*_failure);
    }

private:
    using Failure = std::shared_ptr<std::exception_ptr>;

    static Engine::Routine Run(Engine::Routine routine, Failure failure) {
        try {
            co_await std::move(routine);
        } catch (...) {
            *failure = std::current_exception();
        }
    }

    const Failure _failure = std::make_shared<std::exception_ptr>();
    Engine::RoutineHandle _routine;
};

}  // namespace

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
    while (!plugin || !plugin->IsRunnable()) {
        plugin = Engine::Service<PluginManager>().GetPlugin(setting().Content);
        co_await Engine::NextFrame();
    }
    const HookRun run(*plugin, setting());
    co_await run.WaitForEnd();
}

}  // namespace Utility::Newbie
