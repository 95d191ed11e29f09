/*
 * Asks the device's own classes for the build number and hands it on as decimal text.
 */
#include "app/GameAppPlugin.h"

#include "engine/device/DeviceClasses.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(GameAppPlugin);

std::string GameAppPlugin::GetVersionID() const {
    HOTFIX(GetVersionID);
    return std::to_string(GetRuntime().Service<Engine::DeviceClasses>().Call<int>("getVersionCode"));
}
