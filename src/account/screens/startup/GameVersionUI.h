#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "events/component/BaseComponent.h"

/// Shows the versions of the application and of its content: "v1.2.3(45)". Three taps add the number of the
/// build, three more take it away.
class GameVersionUI : public BaseComponent {
public:
    void ToggleBuildNumber();
    void OnTap();

    void OnEnabled() override;

protected:
    void OnDestroyFromBase() override;

private:
    Engine::Routine ShowContentVersion();
    void OnAssetBundleVersionChanged();
    void UpdateVersion();

    Engine::Field<Engine::Text> handler{this, "handler"};
    Engine::Field<bool> showBuildNumber{this, "showBuildNumber"};
    Counted<EventListener> _versionListener;
    bool _knowsContent = false;  ///< the first bundle has come
    int _tapCount = 0;
};
