#pragma once

#include "core/state/FiniteState.h"
#include "engine/loop/Routine.h"

class WorldSceneEntry;

enum class WorldSceneInitState { None = 0, Initialize = 1, ReqKingdomMapInfo = 2, Finish = 3 };

/// The first phase of a visit to the world scene: its windows, the shared resources and the scene's controllers. What
/// fails to load is tried again a few times.
class WorldSceneStart {
public:
    explicit WorldSceneStart(WorldSceneEntry& entry) : _entry(entry) {}

    /// One frame's work. True in the frame in which the start-up ends, well or not.
    bool Step();
    /// The next step begins a new visit.
    void Reset() { _state.Init(); }

    /// Below 1.
    float Progress() const { return float(_loadingCount) / 100; }
    /// The controllers are set up.
    bool Initialized() const { return _isInitialized; }
    /// The player is in the scene.
    bool IsOver() const { return _state.Current() == WorldSceneInitState::Finish; }
    /// There is no map to show.
    bool HasFailed() const { return _hasFailed; }

private:
    static constexpr int MostTries = 3;

    void ShowMainUi(int triesLeft);
    void ShowPmUi();
    Engine::Routine Initialze();
    Engine::Routine LoadSharedResources();
    void ShowStaticObjects();
    void TakeTileStore();

    WorldSceneEntry& _entry;
    Utility::FiniteState<WorldSceneInitState> _state{WorldSceneInitState::None};
    bool _isInitialized = false;
    bool _hasFailed = false;
    int _loadingCount = 0;  ///< steps that are done, in hundredths
};
