/*
 * Forwards each request to a method of the Android activity, chosen by its name as a string. The
 * names and the order of the arguments must therefore match the device side, since the compiler
 * cannot check them. Nothing is returned by these requests.
 */
#include "account/sdk/TidemootAndroid.h"

#include "engine/device/DeviceClasses.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

namespace Tidemoot {

TidemootAndroid::TidemootAndroid() : _currentActivity(Engine::Service<Engine::DeviceClasses>()) {}

bool TidemootAndroid::IsAvailable() {
    // The presence of this one method stands for the whole plug-in; the others are not tested.
    return Engine::Service<Engine::DeviceClasses>().Has("signInTidemoot");
}

void TidemootAndroid::SignIn(const std::string& sdkId, const std::string& accountId, const std::string& nickName,
                             int skinType) {
    HOTFIX(SignIn, sdkId, accountId, nickName, skinType);
    _currentActivity.Call("signInTidemoot", sdkId, accountId, nickName, skinType);
}

void TidemootAndroid::SignOut() {
    HOTFIX(SignOut);
    _currentActivity.Call("signOutTidemoot");
}

void TidemootAndroid::StartBrowser(const std::string& url) {
    HOTFIX(StartBrowser, url);
    _currentActivity.Call("startTidemootBrowser", url);
}

void TidemootAndroid::CheckNotify() {
    HOTFIX(CheckNotify);
    _currentActivity.Call("checkTidemootNotify");
}

void TidemootAndroid::SetNotifyActive(bool state) {
    HOTFIX(SetNotifyActive, state);
    // The flag travels as text, not as a boolean.
    _currentActivity.Call("setTidemootNotifyActive", state ? "True" : "False");
}

}  // namespace Tidemoot
