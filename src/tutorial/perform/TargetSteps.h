#pragma once

// The steps that need a hook in a window or in the scene.

#include <optional>

#include "engine/loop/Clock.h"
#include "engine/object/Tracked.h"
#include "tutorial/perform/PerformBase.h"
#include "tutorial/perform/clip/CaptureClipRequest.h"

class OnConnectionStateChangeEvent;

namespace Utility::Newbie {

class IPlugin;

/// Waits for the hook of its name, and runs it. A hook that is disabled or destroyed meanwhile ends the step.
class PerformPluginInvoke : public PerformBase {
public:
    Engine::Routine Execute() override;

protected:
    /// Throws when none comes; see TargetWait.
    Engine::Routine FindPlugin(Engine::Ref<IPlugin>& plugin) const;
    Engine::Routine RunPlugin(IPlugin& plugin) const;
};

/// Points at the hook of its name once that has come into sight, and waits for the player's tap. A target that goes
/// counts as tapped, except while the connection comes back.
class PerformCaptureClip : public PerformPluginInvoke, public Engine::Tracked {
public:
    Engine::Routine Execute() override;
    Engine::Routine Release() override;

private:
    CaptureClipRequest::Pointer MakeRequest(const IPlugin* plugin) const;
    Engine::Routine WaitForTap(const IPlugin* plugin);
    void OnConnectionStateChange(const OnConnectionStateChangeEvent&);
    void OnAllSysteManagerReady();

    std::optional<Engine::Clock::Duration> _availableTime;  ///< since the start; before it a target may be missing
};

}  // namespace Utility::Newbie
