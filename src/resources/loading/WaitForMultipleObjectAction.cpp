/*
 * Polls a group of targets and calls back for each as it gets done, until none is left. New
 * targets collect in _newList and move to the queue at the next look; finished ones go on to
 * _completeData. UntilLoaded repeats ProcessLoadingProcess until the state is Idle.
 */
#include "resources/loading/WaitForMultipleObjectAction.h"

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"

namespace Utility {

WaitForMultipleObjectAction::WaitForMultipleObjectAction(std::string bundleTagName)
    : BundleTag(std::move(bundleTagName)) {}

void WaitForMultipleObjectAction::AddLoadingAction(Target target, Callback action) {
    if (target) _newList.push_back({std::move(target), std::move(action)});
}

Engine::Wait WaitForMultipleObjectAction::UntilLoaded() {
    return Engine::Until([this] { return ProcessLoadingProcess() == LoadingState::Idle; });
}

void WaitForMultipleObjectAction::Clear() {
    _currentWaitingQueue.clear();
    _completeData.clear();
}

WaitForMultipleObjectAction::LoadingState WaitForMultipleObjectAction::ProcessLoadingProcess() {
    std::ranges::move(std::exchange(_newList, {}), std::back_inserter(_currentWaitingQueue));
    if (_currentWaitingQueue.empty()) {
        if (_state == LoadingState::Loading) EndBatch();
        return _state;
    }
    if (_state == LoadingState::Idle) _stopWatch.Restart();
    _state = LoadingState::Loading;

    // Callbacks may add targets or clear the whole group.
    const auto firstDone = std::ranges::stable_partition(
        _currentWaitingQueue, [](const LoadingAction& loading) { return !loading.target->IsDone(); });
    // The partition left the done ones at the end in their old order: A, B, C with only B done
    // becomes A, C, B. They move to a list of their own, so a callback that calls Clear cannot
    // pull them from under the loop.
    const std::vector<LoadingAction> done(std::make_move_iterator(firstDone.begin()),
                                          std::make_move_iterator(firstDone.end()));
    _currentWaitingQueue.erase(firstDone.begin(), firstDone.end());
    for (const LoadingAction& loading : done) {
        _completeData.push_back(loading.target);
        Engine::Runtime::Current().Guard("after a load", [&] {
            OnCompleted.Raise(loading.target);
            loading.action(loading.target);
        });
    }
    // A callback may have added a target; the batch then goes on, and the next look takes it up.
    if (_currentWaitingQueue.empty() && _newList.empty()) EndBatch();
    return _state;
}

void WaitForMultipleObjectAction::EndBatch() {
    _state = LoadingState::Idle;
    const auto time = std::chrono::duration_cast<std::chrono::milliseconds>(_stopWatch.Elapsed());
    CommonUtility::Debug::LogFormat("Complete Multiple Object Loading: {0} ms [{1}]", time.count(), BundleTag,
                                    Log::LogTagEx::Loading);
}

}  // namespace Utility
