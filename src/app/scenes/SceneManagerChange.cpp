// How the scene manager changes from one scene to another.

#include <algorithm>
#include <array>
#include <chrono>

#include "app/scenes/ProcessorStateRecord.h"
#include "app/scenes/SceneEntry.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/SceneSetting.h"
#include "app/settings/ApplicationState.h"
#include "core/log/Debug.h"
#include "core/types/Stopwatch.h"
#include "core/types/TypeName.h"
#include "engine/object/Scene.h"
#include "services/settings/QualitySettingDB.h"

using CommonUtility::Debug;
using Utility::Log::LogTagEx;

namespace Utility::Scene {

namespace {

using Way = std::pair<SceneType, SceneType>;

double SecondsOf(const Core::Stopwatch& watch) {
    return std::chrono::duration<double>(watch.Elapsed()).count();
}

/// On these ways the old scene stays loaded beside the new one, unless the device is too weak for both.
bool KeepsOldScene(const Way& way) {
    // The pairs have a direction: going from MainScene to BattleScene keeps the old scene, coming
    // back does not.
    constexpr std::array ways{Way{SceneType::MainScene, SceneType::WorldScene},
                              Way{SceneType::WorldScene, SceneType::MainScene},
                              Way{SceneType::MainScene, SceneType::BattleScene}};
    return std::ranges::count(ways, way) > 0;
}

bool IsDeviceStrong() {
    const auto* const quality = QualitySettingDB::Instance();
    // Without quality settings the device counts as strong. The comparison relies on the levels
    // being declared from weak to strong.
    return !quality || quality->GetNowQualityLevel() >= QualitySettingDB::QuilityLevel::Simple;
}

bool GoesThroughEmptyScene(const Way& way) {
    // WorldScene to BattleScene takes the detour. LoginScene to MainScene does not, although its
    // old scene is not kept either. Device strength plays no part here, so a weak device going
    // from MainScene to WorldScene also skips the empty scene.
    return !KeepsOldScene(way) && way != Way{SceneType::LoginScene, SceneType::MainScene};
}

/// Logs how long each phase of a change took.
class PhaseWatch {
public:
    void End(std::string_view phase) {
        Debug::LogFormat("[Loading]------SceneManager {0}------, {1}", phase, SecondsOf(_watch), LogTagEx::Loading);
        // Restarting makes each figure cover only the time since the previous End; the first one
        // counts from construction.
        _watch.Restart();
    }

private:
    Core::Stopwatch _watch;
};

}  // namespace

// Drives the whole change. The change is taken by value and lives in this routine's frame, so the
// steps awaited here can hold references to it. isSuccess is handed from step to step: a step that
// has nothing to load leaves it as it was.
Engine::Routine SceneManager::LoadSceneProcess(Change change) {
    PhaseWatch phase;
    // From here on IsChangingScene is true and unforced requests are refused.
    _status = Status::Prepare;
    _goingToSceneType = change.to;
    OpenLoadingMask(change);
    co_await Notify(&ChangeSceneListener::OnStart, change);
    const Core::Stopwatch loading;

    bool isSuccess = false;
    co_await SceneChangeProcess(change, isSuccess);
    // Nothing has been loaded or started yet, so the old scene simply remains current.
    if (!isSuccess) {
        CloseLoadingMask(change);
        co_await Fail(change);
        co_return;
    }
    phase.End("SceneChangeProcess");

    _status = Status::PrepareLoadingScene;
    // With a transition, the mask gives way to it here and the transition is closed at the end;
    // without one, the mask stays up until then.
    if (change.target->hasTransition) {
        CloseLoadingMask(change);
        co_await OpenTransitionProcess(change);
    }
    phase.End("OpenTransitionProcess");
    co_await NotifyStartSystem(change);
    phase.End("NotifyStartSystem");
    if (GoesThroughEmptyScene({change.from, change.to})) {
        // With no name set for the empty scene this loads nothing and isSuccess stays true, so the
        // change goes on.
        co_await LoadEngineScene(change, _sceneSetting->emptySceneName, false, isSuccess);
        phase.End("LoadLoadingSceneAsync");
    }
    if (isSuccess) {
        co_await Notify(&ChangeSceneListener::OnEnterEmptyScene, change);
        _status = Status::LoadingTargetScene;
        co_await LoadTargetSceneAsync(change, isSuccess);
        phase.End("LoadTargetSceneAsync");
    }
    if (isSuccess) {
        // At most one of the three becomes true; going to LoginScene sets all of them to false.
        // They are set before the processors are polled in the target scene.
        _mainScene.SetValue(change.to == SceneType::MainScene);
        _worldScene.SetValue(change.to == SceneType::WorldScene);
        _battleScene.SetValue(change.to == SceneType::BattleScene);
        _status = Status::InitTargetScene;
        co_await TargetSceneInitProcess(change);
        phase.End("TargetSceneInitProcess");
        // Has to run before _curSceneInfo is replaced below, because it compares the old scene
        // with the target.
        co_await NotifyShutdownSystem(change);
    }
    // Runs after a failed load too, so that the screen does not stay covered.
    if (change.target->hasTransition)
        co_await CloseTransitionProcess(change);
    else
        CloseLoadingMask(change);
    phase.End("CloseTransitionProcess");
    if (!isSuccess) {
        co_await Fail(change);
        co_return;
    }

    // The new scene and the Complete status are in place before the listeners are told, so one of
    // them may start the next change from OnFinish without forcing it.
    _curSceneInfo = change.target;
    _status = Status::Complete;
    co_await NotifyFinish(true, change);
    Debug::LogFormat("[Loading] Load Scene:{0} End:{1}", change.target->sceneName.Get(), SecondsOf(loading),
                     LogTagEx::Loading);
}

Engine::Routine SceneManager::Fail(const Change& change) {
    // The status still counts as changing while listeners hear of the failure, so only a forced
    // request gets through from there. Such a request raises the change number and this routine
    // waits here, which keeps the two resets below from wiping the new change's state.
    co_await NotifyFinish(false, change);
    _goingToSceneType = SceneType::None;
    _status = Status::None;
}

Engine::Routine SceneManager::SceneChangeProcess(const Change& change, bool& isPrepared) {
    // Both scenes may stay loaded, so that their entries answered in an earlier change.
    const auto isHome = [](SceneType scene) { return scene == SceneType::MainScene || scene == SceneType::WorldScene; };
    // Without the reset a remembered Success, and a remembered 1 from the target scene, would let
    // these entries pass without being asked in this change.
    if (isHome(change.from) && isHome(change.to) && change.from != change.to) {
        for (const auto& record : _records) {
            const auto* const entry = dynamic_cast<const SceneEntry*>(record->Processor());
            if (entry && isHome(entry->CurrentSceneType())) record->ResetState();
        }
    }
    while (!isPrepared) {
        std::size_t ready = 0;
        // A processor may register or remove others while it is asked; the copy keeps the loop
        // valid and the records alive.
        const auto asked = _records;
        for (const auto& record : asked) {
            const PrepareState state = record->DoSceneChangeProcess(change.from, change.to, change.bundle);
            // Leaves isPrepared false, which the caller takes as failure.
            if (state == PrepareState::Fail) co_return;
            if (state == PrepareState::Success) ++ready;
        }
        co_await Engine::NextFrame();
        // Counts against the list as it is after the frame: if two were ready and a third has
        // registered meanwhile, 2 >= 3 is false and another round follows, in which the first two
        // answer from memory. With no processors one frame is enough.
        isPrepared = ready >= _records.size();
    }
}

Engine::Routine SceneManager::NotifyStartSystem(const Change& change) {
    if (change.forInitGame) co_return;
    co_await WaitForSystemHandler();
    // _curSceneInfo still describes the old scene here and is null on the first change.
    const std::vector<SubsystemType> systems = change.target->Subsystems(true, _curSceneInfo);
    if (!systems.empty()) _systemHandler->OnSceneChangeStartSystem(systems);
}

Engine::Routine SceneManager::NotifyShutdownSystem(const Change& change) {
    if (change.forInitGame) co_return;
    co_await WaitForSystemHandler();
    // The roles are swapped compared with the start: the old scene's list is taken with regard to
    // the target. On the first change there is no old scene, so the target's own list for false is
    // used.
    const std::vector<SubsystemType> systems =
        _curSceneInfo ? _curSceneInfo->Subsystems(true, change.target) : change.target->Subsystems(false);
    if (!systems.empty()) _systemHandler->OnSceneChangeShutdownSystem(systems);
}

Engine::Routine SceneManager::WaitForSystemHandler() {
    // Holds the change, with an error logged each frame, until a handler is set or the change is
    // stopped.
    while (!_systemHandler) {
        Debug::LogError("systemHandler is null");
        co_await Engine::NextFrame();
    }
}

Engine::Routine SceneManager::LoadTargetSceneAsync(const Change& change, bool& isLoaded) {
    const std::string& sceneName = change.target->sceneName;
    // A target without a scene name counts as loaded, since isLoaded comes in true; no loading
    // work runs and OnEnterTargetScene is not sent.
    if (sceneName.empty()) co_return;
    co_await RunLoadingProcesses(change);
    const Core::Stopwatch watch;
    // On a weak device the target is loaded alone even on a way that would keep the old scene.
    const bool isAdditive = KeepsOldScene({change.from, change.to}) && IsDeviceStrong();
    co_await LoadEngineScene(change, sceneName, isAdditive, isLoaded);
    if (!isLoaded) co_return;
    Engine::Scenes& scenes = GetRuntime().GetScenes();
    // Needed above all for a scene that was loaded already, for which LoadEngineScene does
    // nothing.
    if (Engine::Scene* const scene = scenes.Find(sceneName)) scenes.SetActive(*scene);
    // One that has stayed loaded does not wake again.
    for (const auto& record : _records)
        if (auto* const entry = dynamic_cast<SceneEntry*>(record->Processor());
            entry && entry->CurrentSceneType() == change.to)
            ApplicationState::Get().sceneEntry = entry;
    Debug::LogFormat("[Loading]***Load TargetSceneAsync Scene: Total Time:{0} ***", SecondsOf(watch),
                     LogTagEx::Loading);
    // Sent last, so listeners find the target scene active and the current entry already set.
    co_await Notify(&ChangeSceneListener::OnEnterTargetScene, change);
}

Engine::Routine SceneManager::RunLoadingProcesses(const Change& change) {
    const auto records = _records;
    for (const auto& record : records) {
        // Fetched anew for each record, because a processor may have gone while an earlier one was
        // loading.
        IChangeSceneProcessor* const processor = record->Processor();
        if (!processor) continue;
        // The name is taken before the wait, since the processor may no longer exist when its
        // routine has ended.
        const std::string name = Core::DisplayName(typeid(*processor));
        const Core::Stopwatch watch;
        Engine::Routine loading = processor->LoadingProcess(change.from, change.to, change.bundle);
        co_await std::move(loading);
        Debug::LogFormat("[Loading]***Load TargetSceneAsync:{0} Total Time:{1} ***", name, SecondsOf(watch),
                         LogTagEx::Loading);
    }
}

Engine::Routine SceneManager::LoadEngineScene(const Change& change, const std::string& name, bool isAdditive,
                                              bool& isLoaded) {
    // Keeps a change that was stopped in the step before from still loading a scene.
    co_await UnlessStopped(change);
    if (name.empty()) co_return;
    Engine::Scenes& scenes = GetRuntime().GetScenes();
    // After going from MainScene to WorldScene on a strong device both are loaded, so the way back
    // finds MainScene here. isLoaded stays true as passed in.
    if (isAdditive && scenes.Find(name)) {
        co_await Engine::NextFrame();
        co_return;
    }
    const auto load = scenes.Load(name, isAdditive ? Engine::LoadScene::Beside : Engine::LoadScene::Alone);
    // The member only lets Progress report the load; the local pointer keeps the result readable
    // after the member is cleared.
    _loadOperation = load;
    co_await load;
    _loadOperation = nullptr;
    isLoaded = load->error.empty();
}

Engine::Routine SceneManager::TargetSceneInitProcess(const Change& change) {
    for (bool isReady = false; !isReady;) {
        // Starts at 1 and takes the minimum: answers of 1, 0.4 and 0.7 give 0.4, with one of three
        // ready. Without processors it stays 1.
        _initScenePercentage = 1;
        std::size_t ready = 0;
        const auto asked = _records;
        for (const auto& record : asked) {
            const float state = record->DoTargetSceneInitProcess(change.from, change.to, change.bundle);
            _initScenePercentage = std::min(_initScenePercentage, state);
            if (ProcessorStateRecord::IsComplete(state)) ++ready;
        }
        co_await Engine::NextFrame();
        // As in SceneChangeProcess, a processor that registered during the frame forces another
        // round.
        isReady = ready >= _records.size();
    }
}

void SceneManager::OpenLoadingMask(const Change& change) {
    if (change.forInitGame) return;
    if (!_changeSceneUiHandler) return Debug::LogError("changeSceneUiHandler is null");
    // Noted before the handler is called, so that a stop from within the handler still finds a
    // mask to close. Without a handler the change goes on uncovered.
    _maskedChange = change;
    _changeSceneUiHandler->OnOpenLoadingMask(change.from, change.to, change.bundle);
}

void SceneManager::CloseLoadingMask(const Change& change) {
    if (change.forInitGame) return;
    if (!_changeSceneUiHandler) return Debug::LogError("changeSceneUiHandler is null");
    _changeSceneUiHandler->OnCloseLoadingMask(change.from, change.to, change.bundle);
    // Tells StopLoadSceneProcess that no mask is left to close.
    _maskedChange.reset();
}

Engine::Routine SceneManager::OpenTransitionProcess(const Change& change) {
    // The local copy keeps this handler alive for the whole transition, even if SetUiMaskHandler
    // replaces it meanwhile.
    const auto handler = _changeSceneUiHandler;
    if (change.forInitGame || !handler) co_return;
    co_await Notify(&ChangeSceneListener::OnTransitionOpenBefore, change);
    Engine::Routine transition = handler->OpenTransitionProcess(change.from, change.to, change.bundle);
    co_await std::move(transition);
    co_await Notify(&ChangeSceneListener::OnTransitionOpenAfter, change);
}

Engine::Routine SceneManager::CloseTransitionProcess(const Change& change) {
    if (change.forInitGame) co_return;
    const auto handler = _changeSceneUiHandler;
    if (!handler) {
        Debug::LogError("changeSceneUiHandler is null");
        co_return;
    }
    co_await Notify(&ChangeSceneListener::OnTransitionCloseBefore, change);
    Engine::Routine transition = handler->CloseTransitionProcess(change.from, change.to, change.bundle);
    co_await std::move(transition);
    co_await Notify(&ChangeSceneListener::OnTransitionCloseAfter, change);
}

void SceneManager::ForceNotifyListenerStart(SceneType to) {
    // Only tells the listeners: no change starts, the status stays as it is and the bundle is
    // null.
    const auto listeners = _listeners;
    for (const auto& listener : listeners)
        if (listener) listener->OnStart(CurrentSceneType(), to, nullptr);
}

Engine::Routine SceneManager::Notify(Notice notice, const Change& change) {
    // A listener may add or remove listeners while it is told; the copy keeps the loop valid, and
    // one destroyed meanwhile reads as null and is skipped.
    auto listeners = _listeners;
    if (notice == &ChangeSceneListener::OnEnterEmptyScene) std::ranges::reverse(listeners);
    for (const auto& listener : listeners)
        if (listener) (listener->*notice)(change.from, change.to, change.bundle);
    // If a listener stopped this change or forced another, the routine goes no further than this.
    co_await UnlessStopped(change);
}

// Separate from Notify because OnFinish takes the extra result and so does not fit the Notice
// type.
Engine::Routine SceneManager::NotifyFinish(bool isSuccess, const Change& change) {
    const auto listeners = _listeners;
    for (const auto& listener : listeners)
        if (listener) listener->OnFinish(isSuccess, change.from, change.to, change.bundle);
    co_await UnlessStopped(change);
}

/// A step that stops its own routine goes on to its next wait. This one lasts only for those.
Engine::Wait SceneManager::UnlessStopped(const Change& change) {
    // The number only rises, so once a stop has turned 7 into 8 a change numbered 7 cannot pass.
    // Holding the change by reference works because it lives in the frame of LoadSceneProcess,
    // which outlasts this wait.
    return Engine::Until([this, &change] { return change.number == _changeNumber; });
}

}  // namespace Utility::Scene
