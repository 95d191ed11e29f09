#pragma once

class WorldSceneEntry;

/// The first phase of a visit to the world scene: its windows, the shared resources and the scene's controllers.
/// It is not built yet: nothing is loaded, so there is nothing to wait for.
class WorldSceneStart {
public:
    void Begin(WorldSceneEntry&) {}
    bool IsReady() const { return true; }
    /// Below 1 until it is ready.
    float Progress() const { return 0; }
};
