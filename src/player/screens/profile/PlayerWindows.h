#pragma once

#include <string>

namespace Engine {
class Component;
}

/// What windows that name a player offer to do with him.
namespace PlayerWindows {

/// Opens his profile, once the server has told of him. The request ends with its owner.
void ShowProfile(Engine::Component& owner, const std::string& playerName);
/// Opens the mail thread with him, which begins anew if there is none.
void WriteTo(const std::string& playerName);

}  // namespace PlayerWindows
