#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

enum class EErrorCode : std::int32_t;

namespace ORVUtility {

/// What texts need to know of higher areas, each of which fills in its own part; a service of the runtime. What is not
/// there yet counts as an entry that is missing.
struct TextSources {
    // The localisation.
    /// The translation of a key with its parameters filled in; a key without one is its own translation.
    std::function<std::string(std::string_view key, std::span<const std::string> parameters)> getTextValue;
    std::function<std::string()> currentLanguageCode;

    /// The name in the row of an item; the items' table answers.
    std::function<std::optional<std::string>(std::int32_t itemId)> itemName;
    /// The description of a result code that exists; the protocol answers.
    std::function<std::optional<std::string>(EErrorCode errorCode)> errorCodeDescription;

    // The addresses of the support pages, from the platform's SDK.
    std::function<std::string()> getLivechatURL;
    std::function<std::string()> getServiceURL;
};

}  // namespace ORVUtility
