#pragma once

/// What the developers' panel has switched on: `Engine::Service<DemoSwitches>()`. Without a panel all is off.
struct DemoSwitches {
    bool DemoMode = false;  ///< a clean screen, for recordings
    bool FreeCam = false;   ///< keys turn the camera; only in the demo mode
};
