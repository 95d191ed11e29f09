/*
 * Indexes the font configurations by basic font and by distance-field font, so that either kind
 * leads to its configuration. BuildFontLookupMap has to run before the lookups, which until then
 * find nothing.
 */
#include "ui/text/SdfTextFontSetting.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(SdfTextFontSetting);

void SdfTextFontSetting::BuildFontLookupMap() {
    HOTFIX(BuildFontLookupMap);
    // The maps point at entries of fontConfigs, so they must be built again after that list
    // changes.
    _fontConvertMap.clear();
    _fontConvertBackMap.clear();
    for (const auto& config : fontConfigs) {
        // A configuration may lack either font; it is then found only by the other.
        if (config->font.Get()) _fontConvertMap[config->font->get()] = &*config;
        if (config->fontAsset.Get()) _fontConvertBackMap[config->fontAsset->get()] = &*config;
    }
}

const SdfTextFontSetting::FontConfig* SdfTextFontSetting::GetFontConfig(const Engine::Font* font) const {
    HOTFIX(GetFontConfig, font);
    const auto found = _fontConvertMap.find(font);
    return found == _fontConvertMap.end() ? nullptr : found->second;
}

const SdfTextFontSetting::FontConfig* SdfTextFontSetting::GetFontConfig(const Engine::SdfFont* font) const {
    HOTFIX(GetFontConfig, font);
    const auto found = _fontConvertBackMap.find(font);
    return found == _fontConvertBackMap.end() ? nullptr : found->second;
}
