#pragma once

#include <string>
#include <string_view>

#include "engine/template/Field.h"
#include "services/localisation/TextElementWrapper.h"
#include "services/localisation/TextParameter.h"

class ILanguageSwitcher {
public:
    using TextParameters = Localization::TextParameters;

    virtual const Utility::MemoryManagement::Counted<Utility::UI::TextElementWrapper>& Handler() const = 0;
    virtual void SetPrefix(std::string_view prefix) = 0;
    virtual void SetPostfix(std::string_view postfix) = 0;
    virtual void SetStringKey(std::string_view key, const TextParameters& param) = 0;
    virtual bool GetFontSize(std::int32_t languageId, float& size) const = 0;
    virtual void SetFontSize(std::int32_t languageId, float size) = 0;

protected:
    ~ILanguageSwitcher() = default;
};

/// Shows a text by its key in the player's language; stands beside a text widget of either kind.
///
///     title->SetStringKey("UI_Set_12");
///     level->SetStringKey("Attribute_LevelDisplay", {building.Level});
///     name->SetText(player.Name);                        // as it is, without a translation
///
/// The text follows the language by itself, with its font and the font size that the template sets for the language.
class LanguageSwitcher : public Engine::Component, public ILanguageSwitcher {
public:
    /// The size of the text in one language: a size of its own, or else a share of the usual one.
    struct FontSizeSetter : Engine::Record {
        Engine::Field<std::int32_t> LanguageID{this, "LanguageID"};
        Engine::Field<float> FontSize{this, "FontSize"};  ///< 0 for none
        Engine::Field<float> FontScale{this, "FontScale", 1};
    };

    /// Does nothing when the key is shown already.
    void SetStringKey(std::string_view key);
    void SetStringKey(std::string_view key, const TextParameters& param) override;
    // Keys of texts before and after the main one.
    void SetPrefix(std::string_view prefix) override;
    void SetPostfix(std::string_view postfix) override;
    /// Shows a text as it is, in place of all keys.
    void SetText(std::string_view text);
    /// What the widget shows.
    std::string Text() const;
    void Clear();

    Engine::Graphic* Graphic() const { return targetText; }
    const Utility::MemoryManagement::Counted<Utility::UI::TextElementWrapper>& Handler() const override {
        return _handler;
    }

    /// Answers whether the text has a size of its own in this language.
    bool GetFontSize(std::int32_t languageId, float& size) const override;
    void SetFontSize(std::int32_t languageId, float size) override;

    // For the makers of templates, while the game does not run.
    /// Adds a size for a language that has none: a share of the widget's size, without fractions.
    bool AddLanguageFontSettingScale(std::int32_t languageId, float scale);
    bool AddDefaultEnglishFontScaleSetting();

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    void CheckTargetText();
    void ReplaceText();
    std::string ComposedText() const;
    /// Lets a text that its rectangle would cut off go on outside.
    void KeepVisible(Engine::SdfText& text) const;
    /// Null when the language has no size of its own.
    const FontSizeSetter* FindFontSize(std::int32_t languageId) const;

    Engine::Field<Engine::Graphic> targetText{this, "targetText", Engine::Unset::StaysEmpty};
    Engine::Field<std::string> _originalStr{this, "_originalStr"};
    Engine::Field<std::string> _prefix{this, "_prefix"};
    Engine::Field<std::string> _postfix{this, "_postfix"};
    Engine::Field<bool> _isEllipsis{this, "_isEllipsis"};
    Engine::FieldList<FontSizeSetter> _fontSizeSettings{this, "_fontSizeSettings"};

    float _fontSize = 0;  ///< the widget's own
    Utility::MemoryManagement::Counted<Utility::UI::TextElementWrapper> _handler;
    std::string _text;  ///< shown in place of the keys
    TextParameters _param;
    std::uint64_t _relocalizeHandler = 0;
};
