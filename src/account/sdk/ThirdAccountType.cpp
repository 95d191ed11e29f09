/*
 * Holds the fixed set of outside account kinds and finds one by the name used on the running
 * platform. The kinds are constants with static storage, and the list and the lookup hand out
 * pointers to them, so callers neither own nor free anything.
 */
#include "account/sdk/ThirdAccountType.h"

#include <algorithm>
#include <array>

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"

namespace OrvSdk {

constexpr ThirdAccountType ThirdAccountType::GooglePlay{"GOOGLE_PLAY", "Google"};
constexpr ThirdAccountType ThirdAccountType::AppleGameCenter{"GAME_CENTER", "APPLEGAMECENTER"};
constexpr ThirdAccountType ThirdAccountType::Facebook{"FACEBOOK", "Facebook"};
constexpr ThirdAccountType ThirdAccountType::Wechat{"WECHAT", "WeChat"};
// With a single name the private constructor uses it for both platforms, so "AMAZON" is found on
// Android and iOS alike.
constexpr ThirdAccountType ThirdAccountType::Amazon{"AMAZON"};
constexpr ThirdAccountType ThirdAccountType::Vk{"VK"};
constexpr ThirdAccountType ThirdAccountType::Twitter{"TWITTER", "Twitter"};
constexpr ThirdAccountType ThirdAccountType::Line{"LINE", "Line"};
constexpr ThirdAccountType ThirdAccountType::Instagram{"INSTAGRAM", "Instagram"};
constexpr ThirdAccountType ThirdAccountType::Orv{"ORV"};
constexpr ThirdAccountType ThirdAccountType::PhoneNo{"PHONE_NO"};
constexpr ThirdAccountType ThirdAccountType::AllType{"ALL_TYPE"};

std::span<const ThirdAccountType* const> ThirdAccountType::Types() {
    // Static, because the returned span only refers to the array and must outlive the call.
    static constexpr std::array types{&GooglePlay, &AppleGameCenter, &Facebook, &Wechat,  &Amazon, &Vk, &Twitter,
                                      &Line,       &Instagram,       &Orv,      &PhoneNo, &AllType};
    return types;
}

const ThirdAccountType* ThirdAccountType::Parse(std::string_view name) {
    std::string_view ThirdAccountType::*nameHere = nullptr;
    switch (Engine::Service<Engine::Device>().facts.platform) {
        case Engine::Platform::Android:
            nameHere = &ThirdAccountType::AndroidName;
            break;
        case Engine::Platform::IOS:
            nameHere = &ThirdAccountType::iOSName;
            break;
        default:
            return nullptr;
    }
    // The match is exact: on iOS "Google" finds GooglePlay, while "GOOGLE_PLAY" finds nothing.
    const auto found = std::ranges::find(Types(), name, [&](const auto* type) { return type->*nameHere; });
    return found == Types().end() ? nullptr : *found;
}

}  // namespace OrvSdk
