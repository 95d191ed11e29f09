/*
 * Replaces the device side of the account layer for tests. Methods defined in the world's
 * `DeviceClasses` write each call down as a line of JSON and return a fixed value, while answers
 * are sent the other way, addressed to the layer by name. A test thus calls the layer, reads
 * `Calls()`, and then decides with `Answer` what the device says and when.
 */
#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <utility>
#include <vector>

#include "account/sdk/OrvSdkCross.h"
#include "engine/TestWorld.h"
#include "engine/device/DeviceClasses.h"

namespace OrvSdk {

/// A device with the maker's SDK, which writes down what the game asks of it. To be made before anybody asks for
/// OrvSdkCross, which looks once whether there is an SDK.
class TestSdk {
public:
    // Methods without a result of interest return an empty value. The ones further down return
    // something the layer passes on to the game.
    explicit TestSdk(Engine::TestWorld& world) : _world(world), _device(world.Service<Engine::DeviceClasses>()) {
        for (const char* method : {"initializeSdk",
                                   "loadAppConfig",
                                   "login",
                                   "loginByGoogleStep1",
                                   "loginByGoogleStep2",
                                   "bindGoogleAccount",
                                   "loginByFacebookStep1",
                                   "loginByFacebookStep2",
                                   "bindFacebookAccount",
                                   "loginByGuestStep1",
                                   "loginByGuestStep2",
                                   "loginByEmail",
                                   "checkAccountIsBound",
                                   "loadUserProfile",
                                   "setRealNameVerificationEnable",
                                   "verifyRealName",
                                   "requestRealNameVerification",
                                   "setServerId",
                                   "translate",
                                   "localNotify",
                                   "cancelNotify",
                                   "setNotifyEnableAll",
                                   "setNotifyEnable",
                                   "loadAgreementSigningFile",
                                   "signAgreementFile",
                                   "loadAssignedAgreements",
                                   "invalidateCurrentSession",
                                   "exportLanguageText",
                                   "exportNotificationSettings",
                                   "exportNotificationIcon",
                                   "bugReport",
                                   "sendAppsflyerTrack",
                                   "sendFacebookEvent",
                                   "startAppsFlyerTracking",
                                   "isVideoSupported",
                                   "mailTo"})
            Answers(method, {});
        Answers("isNotifyEnableAll", Engine::Value(true));
        Answers("isNotifyEnable", Engine::Value(true));
        Answers("getServiceURL", Engine::Value("https://service.example"));
        Answers("getLivechatURL", Engine::Value("https://chat.example"));
        // Creates the layer while all methods are in place, so that it finds the SDK. Moved above
        // the definitions, it would settle for the layer that supports nothing.
        OrvSdkCross::Instance();
    }

    /// What the method returns from now on.
    void Answers(const std::string& method, Engine::Value result) {
        // The stored function holds `this`, so the object must stay where it is for as long as the
        // world may call the device. The call is written down before the result is returned.
        _device.Define(method, [this, method, result](std::span<const Engine::Value> arguments) {
            Write(method, arguments);
            return result;
        });
    }
    /// An answer that comes later.
    void Answer(const std::string& operation, const std::string& text = {}) {
        _device.Answer("(singleton) OrvSdkCross", operation, text);
        // The step delivers the answer, so its callbacks have run when this method returns.
        _world.Step();
    }
    // Signs in without a request from the game. `orvId` is put between quotes and `loginType` is
    // not, so the latter must be valid JSON by itself: "1" gives `"loginType": 1`. Neither is
    // escaped.
    void SignIn(const std::string& orvId, const std::string& loginType = "1") {
        Answer("OnLogin", R"({"isValid": true, "ORVId": ")" + orvId + R"(", "loginType": )" + loginType + "}");
    }

    /// The calls since the last time, each as JSON: `["cancelNotify",7]`.
    std::vector<std::string> Calls() { return std::exchange(_calls, {}); }

private:
    void Write(const std::string& method, std::span<const Engine::Value> arguments) {
        // The braces make this an array with the name as its first element, not a plain string, so
        // arguments can be appended.
        nlohmann::json call{method};
        for (const Engine::Value& argument : arguments) {
            std::visit(
                [&](const auto& content) {
                    // Content from which no JSON can be made is left out, without a placeholder;
                    // the line then has fewer entries than the call had arguments.
                    if constexpr (std::is_constructible_v<nlohmann::json, decltype(content)>) call.push_back(content);
                },
                argument.Content());
        }
        _calls.push_back(call.dump());
    }

    Engine::TestWorld& _world;
    Engine::DeviceClasses& _device;
    std::vector<std::string> _calls;
};

}  // namespace OrvSdk
