#pragma once

#include "account/sdk/ITidemootCross.h"

namespace Engine {
class DeviceClasses;
}

namespace Tidemoot {

/// Calls the plug-in through the methods of the device's current activity.
class TidemootAndroid : public ITidemootCross {
public:
    TidemootAndroid();
    /// Whether the device has the plug-in.
    static bool IsAvailable();

    void SignIn(const std::string& sdkId, const std::string& accountId, const std::string& nickName,
                int skinType) override;
    void SignOut() override;
    void StartBrowser(const std::string& url) override;
    void CheckNotify() override;
    void SetNotifyActive(bool state) override;

private:
    Engine::DeviceClasses& _currentActivity;
};

}  // namespace Tidemoot
