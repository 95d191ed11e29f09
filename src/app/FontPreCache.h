#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/ui/Text.h"

/// Has the characters of all texts drawn when the game starts, so that no text has to wait for them later. The one that
/// started last serves.
class FontPreCache : public Engine::Component {
public:
    /// Does nothing when no scene has one.
    static void RequestCacheCharacters(std::string_view externalCharacters);

    /// All characters of the current language's texts, of the prefix and of this text, with those of earlier calls.
    void CreateFontMap(std::string_view externalCharacters);
    void RequestCharactersInTexture();

    void OnStart() override;

private:
    void Collect(std::string_view text);

    Engine::Field<std::shared_ptr<Engine::Font>> systemFont{this, "systemFont"};
    Engine::Field<int> fontSize{this, "fontSize", 24};
    Engine::Field<std::string> cacheCharacters{this, "cacheCharacters"};
    Engine::Field<std::string> prefixCharacters{this, "prefixCharacters"};
    std::set<char32_t> _charmap;
};
