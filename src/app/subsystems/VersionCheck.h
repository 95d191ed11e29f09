#pragma once

#include <string>

#include "engine/loop/Routine.h"
#include "engine/object/Component.h"
#include "ui/loading/LoadingMaskManager.h"

namespace OrvSdk {
struct ORVAppConfig;
}

namespace Subsystems {

/// Looks for a newer application and for newer content when the player comes back to the game. The screen is covered
/// meanwhile.
class VersionCheck : public Engine::Component {
public:
    /// Offers or demands the newer application; without one it goes on to the content.
    void CheckAppVersion();
    /// Tells the player of newer content or a newer script, which are fetched when he confirms.
    void CheckNewAssetbundle();
    /// New content is being fetched; the game begins anew afterwards.
    bool IsUpdating() const { return _updateFirstBundleAndManifest.IsRunning(); }

    /// Takes back what the player was told.
    void CancelBoxes();
    void ShowCheckLoadingMask(const std::string& key);
    void DismissCheckLoadingMask() { _checkMask.Dismiss(); }

private:
    void OnConfigLoaded(const OrvSdk::ORVAppConfig& config);
    void OnLoadConfigFailed();
    Engine::Routine GiveUpOnConfig();
    void SkipUpdate();
    Engine::Routine DoCheckNewAssetbundle();
    /// Sets whether the server has other content or another script than the game.
    Engine::Routine CompareContent(bool& isNew);
    void ShowNewContent();
    Engine::Routine DoUpdateFirstBundleAndManifest();
    void UpdateContent();

    Utility::LoadingMaskManager::Request _checkMask;
    bool _awaitsConfig = false;
    Engine::RoutineHandle _configTimeout;
    Engine::RoutineHandle _checkBundleTask;
    Engine::RoutineHandle _updateFirstBundleAndManifest;
};

}  // namespace Subsystems
