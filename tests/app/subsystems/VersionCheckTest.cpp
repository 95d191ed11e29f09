/*
 * Checks how the remote configuration decides whether a player sees an update box. A test starts
 * the check, which puts up a mask, and then plays the configuration's arrival through the SDK's
 * callback. The result is read by taking the message box of that name, if there is one.
 */
#include "app/subsystems/VersionCheck.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "account/sdk/OrvSdkCross.h"
#include "app/subsystems/TestScreen.h"
#include "engine/TestWorld.h"
#include "engine/device/DeviceClasses.h"

namespace Subsystems {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Utility::OpenMasks;
using Utility::TakeMessageBox;

class VersionCheckTest : public testing::Test {
protected:
    VersionCheckTest() {
        // These device calls do nothing, so no configuration arrives until Answer delivers it.
        for (const char* const method : {"initializeSdk", "loadAppConfig"})
            world.Service<Engine::DeviceClasses>().Define(method, [] {});
    }
    /// The remote configuration arrives.
    void Answer(const std::string& version, const std::string& forceVersion) {
        // The configuration is JSON kept as a string inside other JSON, so it is dumped once for
        // rawString and once more for the envelope.
        const nlohmann::json config{{"LoginBox", {{"version", version}, {"forceVersion", forceVersion}}}};
        OrvSdk::OrvSdkCross::Instance()->OnConfigLoaded(nlohmann::json{{"rawString", config.dump()}}.dump());
    }

    Engine::TestWorld world;
    VersionCheck& check = Engine::SceneObject::Create("Check").Add<VersionCheck>();
};

TEST_F(VersionCheckTest, ANewerApplicationIsOfferedOrDemanded) {
    constexpr const char* Box = "CheckAppVersionAtSystemManager";
    check.CheckAppVersion();
    EXPECT_THAT(OpenMasks(), ElementsAre(Box));
    Answer("1.0.0", "0.9.0");
    EXPECT_FALSE(TakeMessageBox(Box));

    check.CheckAppVersion();
    // The version rises to 1.1.0 while the forced one stays at 1.0.0, and a box is offered. With
    // both at 1.1.0 the update is demanded, and the mask remains after the box has been taken.
    Answer("1.1.0", "1.0.0");
    EXPECT_TRUE(TakeMessageBox(Box));
    check.CheckAppVersion();
    Answer("1.1.0", "1.1.0");
    EXPECT_TRUE(TakeMessageBox(Box));
    EXPECT_THAT(OpenMasks(), ElementsAre(Box)) << "the old application stays covered";
}

}  // namespace
}  // namespace Subsystems
