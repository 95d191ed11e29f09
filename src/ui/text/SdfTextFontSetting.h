#pragma once

#include <unordered_map>

#include "engine/template/Field.h"
#include "engine/ui/Text.h"

/// Which font of the signed-distance-field renderer stands for which basic font, with their effects.
class SdfTextFontSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    /// A shadow or an outline of a basic text.
    struct TextEffectParam : Engine::Record {
        Engine::Field<Engine::Color> effectColor{this, "effectColor", {0, 0, 0, 0.5f}};
        Engine::Field<Engine::Vector2> effectDistance{this, "effectDistance", {1, -1}};
        Engine::Field<bool> useGraphicAlpha{this, "useGraphicAlpha", true};
    };
    struct FontConfig : Engine::Record {
        Engine::Field<std::shared_ptr<Engine::Font>> font{this, "font"};
        Engine::Field<TextEffectParam> font_shadow{this, "font_shadow"};
        Engine::Field<TextEffectParam> font_outline{this, "font_outline"};
        Engine::Field<std::shared_ptr<Engine::SdfFont>> fontAsset{this, "fontAsset"};
        Engine::Field<std::shared_ptr<Engine::Material>> shadowEffect{this, "shadowEffect"};
        Engine::Field<std::shared_ptr<Engine::Material>> outlineEffect{this, "outlineEffect"};
        Engine::Field<int> fontStyle{this, "fontStyle"};  ///< flags of the renderer
    };
    struct FontPair : Engine::Record {
        Engine::Field<std::shared_ptr<Engine::Font>> match{this, "match"};
        Engine::Field<std::shared_ptr<Engine::Font>> replace{this, "replace"};
    };

    Engine::FieldList<FontConfig> fontConfigs{this, "fontConfigs"};
    Engine::Field<FontPair> replaceFont{this, "replaceFont"};

    /// Makes the fonts known to the two functions below. Of two configurations for one font the later counts.
    void BuildFontLookupMap();
    // Null for a font without a configuration.
    const FontConfig* GetFontConfig(const Engine::Font* font) const;
    const FontConfig* GetFontConfig(const Engine::SdfFont* font) const;

private:
    std::unordered_map<const Engine::FontAsset*, const FontConfig*> _fontConvertMap, _fontConvertBackMap;
};
