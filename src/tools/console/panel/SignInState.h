#pragma once

/// What the pages of outside services say about the player.
constexpr const char* SignInState(bool isSignedIn) {
    return isSignedIn ? "已登入" : "未登入";
}
