/*
 * Works out the set of characters that a text needs and compares it with what a font asset holds.
 * WriteFontMapData leads: Collect makes a sorted list without duplicates, FindUpdates reduces it
 * to what the source font can add, and the fields keep the outcome for the next run.
 * ResizeFontAtlas builds on the characterSequence stored there, so it has to come afterwards.
 */
#include "services/localisation/LocalizedFontMapSync.h"

#include <algorithm>
#include <cmath>

#include "core/log/Debug.h"
#include "engine/device/Files.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/ui/Utf8.h"

using CommonUtility::Debug;
using Engine::FromUtf8;
using Engine::ToUtf8;

ENGINE_ASSET(LocalizedFontMapSync);

namespace {

// Covers 0x00 to 0x1F and 0x7F to 0x9F; the space at 0x20 is kept.
bool IsControl(char32_t character) {
    return character < 0x20 || (character >= 0x7F && character < 0xA0);
}

}  // namespace

const std::string& LocalizedFontMapSync::LanguageDataText() {
    HOTFIX(LanguageDataText);
    // Kept once it is not empty, so a later change of extraTextData has no effect on this object.
    if (_languageDataText.empty() && extraTextData.Get()) _languageDataText = extraTextData.Get()->Text();
    return _languageDataText;
}

std::u32string LocalizedFontMapSync::Collect(std::string_view inputData) const {
    HOTFIX(Collect, inputData);
    std::u32string characters = FromUtf8(inputData);
    // Sorting brings equal characters together, which unique needs: "banana" becomes "abn".
    std::ranges::sort(characters);
    characters.erase(std::unique(characters.begin(), characters.end()), characters.end());
    Debug::LogFormat("Collect {0} characters", characters.size());
    std::erase_if(characters, [this](char32_t character) {
        return IsControl(character) || (execludeASCII && character < 255) ||
               (execludefontAsset.Get() && execludefontAsset.Get()->HasCharacter(character));
    });
    Debug::LogFormat("Collect {0} characters after exclusion", characters.size());
    return characters;
}

std::u32string LocalizedFontMapSync::FindUpdates(const std::u32string& characters) {
    HOTFIX(FindUpdates, characters);
    std::u32string missing = characters;
    // The caller must have checked that fontAsset is set.
    std::erase_if(missing, [this](char32_t character) { return fontAsset.Get()->HasCharacter(character); });
    missingCharacters = ToUtf8(missing);
    if (missing.empty()) return {};
    Debug::LogFormat("Missing Charaters: {0}", missingCharacters.Get());
    // What one font lacks says nothing of another, so the list is dropped with a new source.
    if (_lastUpdateFont.Change(font)) {
        Debug::Log("Font Source is changed, reset missing font collection");
        missingCharactersInFont = std::string();
    }
    std::erase_if(missing, [this, unknown = FromUtf8(missingCharactersInFont.Get())](char32_t character) {
        // Without a source font nothing can be added, and the result is empty.
        return !font.Get() || !font.Get()->HasCharacter(character) || unknown.find(character) != unknown.npos;
    });
    return missing;
}

bool LocalizedFontMapSync::WriteFontMapData(std::string_view inputData, std::string_view fontMapData,
                                            const std::filesystem::path& fontMapPath) {
    HOTFIX(WriteFontMapData, inputData, fontMapData, fontMapPath);
    const std::u32string characters = Collect(inputData);
    const std::u32string updates = fontAsset.Get() ? FindUpdates(characters) : std::u32string();

    std::string map;
    // "A" gives the line "41 A". The sorted order makes equal sets give equal maps, so the file is
    // rewritten only for a real change.
    for (const char32_t character : characters)
        map += Core::Format("{0:X} {1}\n", std::uint32_t(character), ToUtf8({&character, 1}));
    if (map != fontMapData) Engine::ReplaceFile(fontMapPath, map);
    characterSequence = ToUtf8(characters);

    const std::u32string known = FromUtf8(updateCharactersInFont.Get());
    if (updates.empty()) {
        needUpdateFontAsset = false;
        updateCharactersInFont = std::string();
    } else if (updates.size() > known.size() || updates.find_first_not_of(known) != updates.npos) {
        needUpdateFontAsset = true;
    }
    if (!needUpdateFontAsset) return false;
    updateCharactersInFont = ToUtf8(updates);
    Debug::LogFormat("Updating Charaters: {0}", updateCharactersInFont.Get());
    return true;
}

void LocalizedFontMapSync::ResizeFontAtlas() {
    HOTFIX(ResizeFontAtlas);
    // Each character takes a square of 32 by 32: 1000 of them need a side of 1012.
    const double side =
        std::ceil(std::sqrt(double(s_FONT_SIZE * s_FONT_SIZE) * double(FromUtf8(characterSequence.Get()).size())));
    // For 1012 the loop stops at 512, and doubling gives 1024. The result lies between 2, for no
    // characters, and 4096.
    int size = 2048;
    while (size > side && size > 1) size /= 2;
    createSetting->atlasWidth = createSetting->atlasHeight = 2 * size;
}
