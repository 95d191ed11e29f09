#pragma once

#include <string>

#include "ui/windows/UIManager.h"

namespace Engine {
class Component;
}

/// What windows that name a player offer to do with him.
namespace PlayerWindows {

/// Opens his profile, once the server has told of him. The request ends with the window in which he is named.
void ShowProfile(Engine::Component& asker, const std::string& playerName,
                 const Utility::UI::UIManager::Completed& onOpened = {});
/// Opens the mail thread with him, which begins anew if there is none.
void WriteTo(const std::string& playerName);

}  // namespace PlayerWindows
