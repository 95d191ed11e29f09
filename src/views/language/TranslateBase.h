#pragma once

#include <string>

#include "engine/object/Data.h"

/// A text of another player that can be shown translated. It keeps the translation and the player's choice while the
/// widget that shows it serves others.
class TranslateBase : public Engine::Data {
public:
    bool Translating = false;    ///< the translation was asked for
    bool ShowTranslate = false;  ///< in place of the text as it was written
    std::string TranslatedContent;

    /// The text as it was written.
    virtual std::string GetOriginalContent() const { return {}; }
    bool IsTranslated() const { return !TranslatedContent.empty(); }
    void SetTranslatedContent(std::string content) { TranslatedContent = std::move(content); }
};
