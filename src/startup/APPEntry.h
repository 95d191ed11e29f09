#pragma once

/// Sets up what scenes need, whether the application has started or not.
class APPEntry {
public:
    /// For the first scene, once it is loaded. An application whose data comes in a file of its own waits for that.
    static void OnAppInitializeOnLoad();
    /// Doing so again does no harm.
    static void Initialize();
};
