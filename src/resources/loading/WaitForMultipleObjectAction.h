#pragma once

#include <string>
#include <vector>

#include "core/memory/RefCountedObject.h"
#include "core/types/Stopwatch.h"
#include "engine/loop/Routine.h"
#include "engine/object/Callback.h"

namespace Utility {

/// Waits for several things at once: asset requests, saved references, anything that a routine can wait for.
///
///     _loads.AddLoadingAction(dockTemplate->UntilLoaded(), {this, &Dock::Build});
///     co_await _loads.UntilLoaded();
///
/// It may be used again and again; what is added to an idle one begins the next batch.
class WaitForMultipleObjectAction {
public:
    using Target = MemoryManagement::Counted<MemoryManagement::IYieldable>;
    using Callback = Engine::Callback<void(const Target&)>;

    explicit WaitForMultipleObjectAction(std::string bundleTagName);

    std::string BundleTag;  ///< names the batch in the log
    /// Hears of each target as it is done, before the target's own callback.
    Engine::CallbackList<const Target&> OnCompleted;

    /// Null is ignored.
    void AddLoadingAction(Target target, Callback action = {});
    /// Forgets all targets that were begun and all that are complete.
    void Clear();
    /// All that are complete, in the order in which they were done.
    const std::vector<Target>& CompleteList() const { return _completeData; }

    enum class LoadingState { Idle, Loading };
    /// Looks once at every target. Waiting does so in each frame.
    LoadingState ProcessLoadingProcess();
    Engine::Wait UntilLoaded();

private:
    struct LoadingAction {
        Target target;
        Callback action;
    };
    void EndBatch();

    std::vector<LoadingAction> _newList, _currentWaitingQueue;
    std::vector<Target> _completeData;
    LoadingState _state = LoadingState::Loading;
    Core::Stopwatch _stopWatch;
};

}  // namespace Utility
