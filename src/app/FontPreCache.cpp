/*
 * Gathers the characters that the game's texts use and has the font textures prepare them
 * together. A request goes to the component that OnStart recorded last, which first builds its
 * character set and then passes it on. That order matters, as the second step reads the
 * cacheCharacters that the first one writes.
 */
#include "app/FontPreCache.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/text/FontTextures.h"
#include "engine/ui/Utf8.h"
#include "services/localisation/LocalizationManager.h"

ENGINE_COMPONENT(FontPreCache);

namespace {

struct LastStarted {
    Engine::Ref<FontPreCache> cache;
};

}  // namespace

void FontPreCache::OnStart() {
    HOTFIX(OnStart);
    Engine::Service<LastStarted>().cache = this;
}

void FontPreCache::RequestCacheCharacters(std::string_view externalCharacters) {
    HOTFIX_STATIC(FontPreCache, RequestCacheCharacters, externalCharacters);
    FontPreCache* const cache = Engine::Service<LastStarted>().cache;
    if (!cache) return;
    cache->CreateFontMap(externalCharacters);
    cache->RequestCharactersInTexture();
}

void FontPreCache::CreateFontMap(std::string_view externalCharacters) {
    HOTFIX(CreateFontMap, externalCharacters);
    Collect(prefixCharacters.Get());
    Collect(externalCharacters);
    const Localization::Terms& terms = Localization::LocalizationManager::CurrentTerms();
    // Without terms cacheCharacters keeps its earlier value. The characters collected above stay
    // in _charmap for a later call.
    if (terms.empty()) return;
    for (const auto& [key, text] : terms) Collect(text);
    // The set holds each character once, in code point order: "hello" alone gives "ehlo".
    cacheCharacters = Engine::ToUtf8(std::u32string(_charmap.begin(), _charmap.end()));
}

void FontPreCache::Collect(std::string_view text) {
    HOTFIX(Collect, text);
    const std::u32string characters = Engine::FromUtf8(text);
    _charmap.insert(characters.begin(), characters.end());
}

void FontPreCache::RequestCharactersInTexture() {
    HOTFIX(RequestCharactersInTexture);
    if (systemFont.Get())
        GetRuntime().Service<Engine::FontTextures>().Prepare(systemFont.Get()->typeface, cacheCharacters.Get(),
                                                             fontSize);
}
