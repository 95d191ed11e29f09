/*
 * Looks things up in records that have been read already, and reads the custom configuration
 * through FromJson, turning its exception into a log entry and an empty result.
 */
#include "account/sdk/OrvSdkRecords.h"

#include <algorithm>
#include <ranges>

#include "account/sdk/OrvSdkJson.h"
#include "core/log/Debug.h"

namespace OrvSdk {

std::string ORVAccountSession::Email() const {
    // Compares with regard to case, unlike the names of fields.
    const auto found = extra.find("email");
    return found == extra.end() ? std::string() : found->second;
}

const std::vector<std::string>& MaintainInfo::WhiteList() const {
    if (!_whiteList) {
        _whiteList.emplace();
        // Blanks stay part of an id: "7, 8" gives "7" and " 8".
        for (const auto id : whiteIdList | std::views::split(',')) _whiteList->emplace_back(id.begin(), id.end());
    }
    return *_whiteList;
}

CustomConfig CustomConfig::Parse(std::string_view json) {
    if (json.empty()) return {};
    try {
        // One unreadable value is enough to lose the whole configuration.
        return FromJson<CustomConfig>(json);
    } catch (const std::runtime_error& error) {
        CommonUtility::Debug::LogError(error.what(), Utility::Log::LogTagEx::OrvSdk);
        return {};
    }
}

const ORVAgreement* ORVAssignedAgreements::GetAgreementById(ORVAgreementType type) const {
    const auto found = std::ranges::find(agreements, type, &ORVAgreement::type);
    // Points into agreements, so it holds only until that list changes.
    return found == agreements.end() ? nullptr : &*found;
}

}  // namespace OrvSdk
