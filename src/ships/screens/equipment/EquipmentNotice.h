#pragma once

#include "ui/messages/MessageBoxManager.h"

/// The boxes in which the equipment screen says why nothing happens.
inline void ShowEquipmentNotice(const char* text) {
    auto box = Utility::MessageBoxRequest::CreateSingleButton("Notice", text, "Ok", {});
    box.HasPositiveButton = true;
    Utility::MessageBoxManager::Instance()->Show(box);
}
