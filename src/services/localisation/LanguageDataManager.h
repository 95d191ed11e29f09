#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/state/AsyncState.h"
#include "engine/loop/Routine.h"
#include "engine/object/Tracked.h"

namespace Engine {
class Material;
class SdfFont;
class SdfText;
}  // namespace Engine

/// Loads the fonts: the two that the interface is made with, and the one of the player's language with its materials,
/// which also lends the other two the characters that they lack. Texts in English need no font of their own.
class LanguageDataManager : public Engine::Tracked {
public:
    /// The process-wide one.
    static LanguageDataManager& Instance();

    /// Ends when the language's font is there, or at once when it needs none or another run is under way.
    Engine::Routine Initialize();
    bool IsInitialized() const { return _isInitialized; }
    /// The next Initialize loads anew, for another language.
    void Reset() {
        _isInitialized = false;
        _initializing.reset();
    }

    /// Whether the language has a font of its own.
    bool HasLanguageData() const;
    /// Loads the font of a language, which is found by the language's name.
    void LoadLanguageData(const std::string& languageCode, const std::string& languageKey);

    /// Gives a text the language's font, and its material of the same kind as the present one. What is missing leaves
    /// the text as it is.
    void Dress(Engine::SdfText& text) const;

    // Null while they are loading and when the language has none.
    const std::shared_ptr<Engine::SdfFont>& GetCurrentLanguageSDF() const { return _curFontAsset; }
    const std::shared_ptr<Engine::Material>& GetCurrentLanguageOutlineMaterial() const { return _curOutlineMat; }
    const std::shared_ptr<Engine::Material>& GetCurrentLanguageShadowMaterial() const { return _curShadowMat; }

private:
    enum class FontType { NotoSans = 0, nasalization = 1 };

    void LoadBaseFont(FontType type, const std::string& path);
    /// Loads one thing of a language and drops it if the language has changed meanwhile.
    template <class T>
    void Load(const std::string& path, std::shared_ptr<T>& place, bool& isLoaded);

    std::string _language;  ///< the one whose fonts are wanted
    std::vector<std::shared_ptr<Engine::SdfFont>> _fontAssetList;
    Utility::AsyncState<FontType> _asyncState;
    std::shared_ptr<Engine::SdfFont> _curFontAsset;
    std::shared_ptr<Engine::Material> _curOutlineMat, _curShadowMat;
    bool _curFontLoaded = false, _curOutlineMatLoaded = false, _curShadowMatLoaded = false;
    struct Run {};
    std::weak_ptr<Run> _initializing;  ///< ends with its routine, also when a scene takes that with it
    bool _isInitialized = false;
};
