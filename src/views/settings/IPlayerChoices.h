#pragma once

#include <cstdint>

/// What the player chooses in these windows and the game server keeps; the player's subsystem implements it.
class IPlayerChoices {
public:
    virtual void RequestSetPlayerLanguage(std::int32_t languageId) = 0;
    /// The server's consent is told by OnSetPlayerRoleSuccess.
    virtual void SetPlayerRole(std::int32_t roleId) = 0;

    /// Null while there is no such subsystem.
    static IPlayerChoices* Get();

protected:
    ~IPlayerChoices() = default;
};
