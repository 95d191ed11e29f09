#pragma once

#include <string>

/// Finds and masks the forbidden words of the tables, whatever their case. It knows none until the tables are loaded,
/// and does not follow a reload.
class ForbiddenKeyHandler {
public:
    ForbiddenKeyHandler() = delete;

    /// The other functions do so by themselves.
    static void InitTries();

    /// Whether the text holds an offensive word.
    static bool CheckIllegalWord(const std::string& text);
    /// Whether a name that the player chose must be refused.
    static bool CheckCustomName(const std::string& text);
    /// With asterisks for the forbidden words.
    static std::string ProcessIllegalWord(const std::string& text);
};
