#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/types/TextHash.h"

namespace CommonUtility {

/// A log channel. Tags are told apart by the hash of their text.
class LogTag {
public:
    constexpr explicit LogTag(std::string_view tag) : _tag(tag), _hashCode(Core::TextHash(tag)) {}

    std::string ToString() const { return std::string(_tag); }
    constexpr std::int32_t GetHashCode() const { return _hashCode; }

    static const LogTag Default;      ///< every line without a tag
    static const LogTag Designer;     ///< problems of the game data
    static const LogTag System;       ///< start-up, framework services and developer tools
    static const LogTag Network;      ///< the connection layer
    static const LogTag EventSystem;  ///< the event bus and the observable properties

private:
    std::string_view _tag;
    std::int32_t _hashCode;
};

inline constexpr LogTag LogTag::Default{"Default"};
inline constexpr LogTag LogTag::Designer{"Designer"};
inline constexpr LogTag LogTag::System{"System"};
inline constexpr LogTag LogTag::Network{"Network"};
inline constexpr LogTag LogTag::EventSystem{"EventSystem"};

}  // namespace CommonUtility

namespace Utility::Log {

/// The game's own channels.
struct LogTagEx {
    using LogTag = CommonUtility::LogTag;

    static constexpr LogTag Resource{"Resource"};
    static constexpr LogTag Effect{"Effect"};
    static constexpr LogTag Audio{"Audio"};
    static constexpr LogTag Time{"Time"};
    static constexpr LogTag Loading{"Loading"};
    static constexpr LogTag UI{"UI"};
    static constexpr LogTag Newbie{"Newbie"};
    static constexpr LogTag OrvSdk{"OrvSdk"};
};

}  // namespace Utility::Log
