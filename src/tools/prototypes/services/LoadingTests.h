#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "ui/loading/LoadingMaskManager.h"

// Try out what waits for something to load.

/// Asks for the loading mask.
class LoadingMaskTest : public Engine::Component {
public:
    void ShowLoadingMask();
    /// Takes all its requests back, as its end does.
    void Dismiss();

    void OnDestroyed() override { Dismiss(); }

private:
    std::vector<Utility::LoadingMaskManager::Request> _requestList;
};

class LoadManagerTest : public Engine::Component {
public:
    void ChangeToLogin() { GoToLogin(); }
    static void GoToLogin();
};

/// Loads a scene beside the present one.
class LoadUISceneTest : public Engine::Component {
public:
    void LoadUIScnene();

    void OnStart() override;
};
