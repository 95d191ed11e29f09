#pragma once

#include <span>
#include <string_view>

namespace OrvSdk {

/// A kind of outside account, under the names that the SDK gives it on the two platforms.
class ThirdAccountType {
public:
    static const ThirdAccountType GooglePlay, AppleGameCenter, Facebook, Wechat, Amazon, Vk, Twitter, Line, Instagram,
        Orv, PhoneNo, AllType;
    /// All of them, in this order.
    static std::span<const ThirdAccountType* const> Types();
    /// By its name on the running platform; null for an unknown name and on other platforms.
    static const ThirdAccountType* Parse(std::string_view name);

    std::string_view AndroidName;
    std::string_view iOSName;

private:
    constexpr explicit ThirdAccountType(std::string_view name) : ThirdAccountType(name, name) {}
    constexpr ThirdAccountType(std::string_view androidName, std::string_view iosName)
        : AndroidName(androidName), iOSName(iosName) {}
};

}  // namespace OrvSdk
