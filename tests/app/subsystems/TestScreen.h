#pragma once

#include <string>
#include <vector>

#include "events/properties/PropertyManager.h"
#include "ui/loading/LoadingMaskManager.h"
#include "ui/messages/MessageBoxManager.h"

namespace Utility {

/// The keys of the masks that cover the screen.
inline std::vector<std::string> OpenMasks() {
    using Requests = std::shared_ptr<LoadingMaskManager::Requests>;
    LoadingMaskManager::Instance();
    const auto requests = CommonUtility::EventSystem::PropertyManager::Instance().GetProperty<Requests>(
        LoadingMaskManager::LoadingMaskRequestsPropertyName);
    std::vector<std::string> keys;
    for (const auto& [id, key] : *requests->Value()) keys.push_back(key);
    return keys;
}

/// Whether there is a message box of this name, which is closed.
inline bool TakeMessageBox(const std::string& name) {
    MessageBoxRequest probe;
    probe.Name = name;
    const bool isThere = !MessageBoxManager::Instance()->Show(probe);
    MessageBoxManager::Instance()->CancelByName(name);
    return isThere;
}

}  // namespace Utility
