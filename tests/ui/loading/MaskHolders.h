/*
 * Reads the published requests of the loading mask and returns their keys, one entry for each open
 * request, so a key can occur twice. The result is empty while the property does not exist.
 */
#pragma once

#include <string>
#include <vector>

#include "events/properties/PropertyManager.h"
#include "ui/loading/LoadingMaskManager.h"

/// What keeps the loading mask over the screen.
inline std::vector<std::string> WhoHoldsTheMask() {
    using Requests = std::shared_ptr<Utility::LoadingMaskManager::Requests>;
    std::vector<std::string> keys;
    if (const auto requests = CommonUtility::EventSystem::PropertyManager::Instance().GetProperty<Requests>(
            Utility::LoadingMaskManager::LoadingMaskRequestsPropertyName))
        for (const auto& [id, key] : *requests->Value()) keys.push_back(key);
    return keys;
}
