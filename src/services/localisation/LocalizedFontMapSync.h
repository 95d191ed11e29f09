#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/assets/TextAsset.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSource.h"

/// How the font tool makes the picture with all characters of a font.
struct FontCreationSettings : Engine::Record {
    Engine::Field<int> atlasWidth{this, "atlasWidth"};
    Engine::Field<int> atlasHeight{this, "atlasHeight"};
};

/// Tells the font tool which characters the texts of a language need, and whether its font must be made anew. Lists of
/// characters are kept as texts.
class LocalizedFontMapSync : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr int s_FONT_SIZE = 32;

    Engine::Field<std::string> languageDataPath{this, "languageDataPath"};
    Engine::Field<std::shared_ptr<Engine::TextAsset>> extraTextData{this, "extraTextData"};
    Engine::Field<std::shared_ptr<Engine::TextAsset>> fontMapData{this, "fontMapData"};  ///< the last map written
    Engine::Field<bool> needUpdateFontAsset{this, "needUpdateFontAsset"};
    Engine::Field<bool> forecRebuild{this, "forecRebuild"};
    /// Its characters are not collected.
    Engine::Field<std::shared_ptr<Engine::SdfFont>> execludefontAsset{this, "execludefontAsset"};
    Engine::Field<std::shared_ptr<Engine::Font>> font{this, "font"};  ///< what the font below is made from
    Engine::Field<std::shared_ptr<Engine::SdfFont>> fontAsset{this, "fontAsset"};
    Engine::Field<FontCreationSettings> createSetting{this, "createSetting"};
    Engine::Field<bool> execludeASCII{this, "execludeASCII"};
    Engine::Field<std::string> missingCharacters{this, "missingCharacters"};
    Engine::Field<std::string> updateCharactersInFont{this, "updateCharactersInFont"};
    /// The font is known to lack these.
    Engine::Field<std::string> missingCharactersInFont{this, "missingCharactersInFont"};
    Engine::Field<std::string> characterSequence{this, "characterSequence"};

    /// The texts to collect from. The game itself has none.
    const Localization::LanguageSource* languageData() const { return nullptr; }
    const std::string& LanguageDataText();

    /// Collects the characters of a text and writes them to a file with their codes, one a line, if that differs from
    /// the present map. Answers whether the font must be made anew.
    bool WriteFontMapData(std::string_view inputData, std::string_view fontMapData,
                          const std::filesystem::path& fontMapPath);
    /// Chooses a picture in which all characters have room.
    void ResizeFontAtlas();

private:
    std::u32string Collect(std::string_view inputData) const;
    /// What the font lacks and can be given.
    std::u32string FindUpdates(const std::u32string& characters);

    Engine::Field<std::shared_ptr<Engine::Font>> _lastUpdateFont{this, "_lastUpdateFont"};
    std::string _languageDataText;
};
