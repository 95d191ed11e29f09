/*
 * Keeps a text widget showing either a literal text or one composed of a prefix, a main and a
 * postfix key. The setters change this state and then redraw, which also happens at the start and
 * when the localisation calls the registered handler. A literal text that is not empty wins over
 * the keys, so a newly set key clears it. Before a redraw the widget must have been found and
 * wrapped; without the wrapper a redraw does nothing.
 */
#include "services/localisation/LanguageSwitcher.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageDataManager.h"
#include "services/localisation/LocalizationManager.h"
#include "services/localisation/TextExtension.h"

using Localization::LocalizationManager;
using Utility::UI::TextElementWrapper;

ENGINE_COMPONENT(LanguageSwitcher);

void LanguageSwitcher::OnCreated() {
    HOTFIX(OnCreated);
    CheckTargetText();
    _relocalizeHandler = LocalizationManager::AddRelocalizeHandler({this, &LanguageSwitcher::ReplaceText});
}

void LanguageSwitcher::OnStart() {
    HOTFIX(OnStart);
    ReplaceText();
}

void LanguageSwitcher::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // Dropped first, so that a redraw arriving from now on returns at once.
    _handler = nullptr;
    LocalizationManager::RemoveRelocalizeHandler(_relocalizeHandler);
}

void LanguageSwitcher::SetStringKey(std::string_view key) {
    HOTFIX(SetStringKey, key);
    // Compares keys only: a key that is already shown keeps its old parameters. To change those,
    // call the overload that takes both.
    if (key != _originalStr.Get()) SetStringKey(key, {});
}

void LanguageSwitcher::SetStringKey(std::string_view key, const TextParameters& param) {
    HOTFIX(SetStringKey, key, param);
    CheckTargetText();
    _text.clear();
    _originalStr = std::string(key);
    _param = param;
    ReplaceText();
}

void LanguageSwitcher::SetPrefix(std::string_view prefix) {
    HOTFIX(SetPrefix, prefix);
    CheckTargetText();
    if (!_prefix.Change(std::string(prefix))) return;
    _text.clear();
    ReplaceText();
}

void LanguageSwitcher::SetPostfix(std::string_view postfix) {
    HOTFIX(SetPostfix, postfix);
    CheckTargetText();
    if (!_postfix.Change(std::string(postfix))) return;
    _text.clear();
    ReplaceText();
}

void LanguageSwitcher::SetText(std::string_view text) {
    HOTFIX(SetText, text);
    CheckTargetText();
    // Emptied after CheckTargetText, which fills an empty _originalStr from the widget. With all
    // keys empty, an empty text also shows as empty.
    _prefix = _postfix = _originalStr = std::string();
    _text = text;
    ReplaceText();
}

std::string LanguageSwitcher::Text() const {
    HOTFIX(Text);
    return _handler ? _handler->Text() : std::string();
}

void LanguageSwitcher::Clear() {
    HOTFIX(Clear);
    _prefix = _postfix = _originalStr = std::string();
    _text.clear();
    if (_handler) _handler->SetText({});
}

void LanguageSwitcher::CheckTargetText() {
    HOTFIX(CheckTargetText);
    // A widget set in the template comes first; otherwise the one on the same object is taken.
    if (!targetText) targetText = Get<Engine::TextGraphic>();
    if (targetText) {
        if (_handler)
            _handler->UpdateHandle(targetText);
        else
            _handler = TextElementWrapper::Allocate(targetText);
        // Taken once, before a redraw first sets a size. Read again later, it would be scaled
        // twice: with a scale of 0.8, 20 becomes 16 and then 12.8.
        if (_fontSize == 0) _fontSize = _handler->FontSize();
    }
    if (!_handler) return;
    if (Engine::SdfText* const text = _handler->TextSdf()) LanguageDataManager::Instance().Dress(*text);
    // Without a key from the template, the text that stands in the widget serves as the key.
    if (_originalStr->empty()) _originalStr = _handler->Text();
}

void LanguageSwitcher::ReplaceText() {
    HOTFIX(ReplaceText);
    if (!_handler) return;
    _handler->SetText(_text.empty() ? ComposedText() : _text);
    if (float size = 0; GetFontSize(LocalizationManager::CurrentLanguageId(), size)) _handler->SetFontSize(size);
    // Comes after the font size is set, because how much of the text fits depends on it.
    if (Engine::Text* const text = _handler->TextUI(); text && _isEllipsis)
        TextExtension::SetTextWithEllipsis(*text, text->GetText());
    if (Engine::SdfText* const text = _handler->TextSdf(); text && !_isEllipsis) KeepVisible(*text);
}

std::string LanguageSwitcher::ComposedText() const {
    HOTFIX(ComposedText);
    const auto translate = [](const std::string& key) {
        return key.empty() ? std::string() : LocalizationManager::GetTextValue(key);
    };
    std::string body = translate(_originalStr);
    // A body equal to its key counts as untranslated and takes no parameters.
    if (!_param.empty() && body != _originalStr.Get()) {
        std::vector<Core::Argument> arguments;
        for (const Localization::TextParameter& parameter : _param) arguments.push_back(parameter.Argument());
        // The filled-in text is looked up once more as a key: if filling in 7 gives Item_7, the
        // text under Item_7 is asked for.
        body = LocalizationManager::GetTextValue(LocalizationManager::FormatText(body, arguments));
    }
    std::string text = translate(_prefix) + body + translate(_postfix);
    // Turns a backslash followed by n, two characters, into one line break. The step of one then
    // moves past the break.
    for (std::size_t place = 0; (place = text.find("\\n", place)) != text.npos; ++place) text.replace(place, 2, "\n");
    return text;
}

void LanguageSwitcher::KeepVisible(Engine::SdfText& text) const {
    HOTFIX(KeepVisible, text);
    using Engine::SdfText;
    if (text.GetOverflow() == SdfText::Overflow::Overflow) return;
    Engine::Vector2 room = text.GetRect().LocalRect().size;
    if (const auto* const parent = text.GetObject().Parent(); parent && parent->GetTransform().AsRect()) {
        const Engine::Vector2 outer = parent->GetTransform().AsRect()->LocalRect().size;
        // A side of 0 takes the parent's: 0 by 30 inside 200 by 50 leaves room for 200 by 30, and
        // a text 220 wide then overflows.
        if (room.x == 0) room.x = outer.x;
        if (room.y == 0) room.y = outer.y;
    }
    if (text.PreferredHeight() > room.y || text.PreferredWidth() > room.x)
        text.SetOverflow(SdfText::Overflow::Overflow);
}

const LanguageSwitcher::FontSizeSetter* LanguageSwitcher::FindFontSize(std::int32_t languageId) const {
    for (const auto& setting : _fontSizeSettings)
        if (setting->LanguageID == languageId) return &*setting;
    return nullptr;
}

bool LanguageSwitcher::GetFontSize(std::int32_t languageId, float& size) const {
    HOTFIX(GetFontSize, languageId, size);
    size = 0;
    const FontSizeSetter* const setting = FindFontSize(languageId);
    if (!setting) return false;
    // A size of its own goes before the scale. With no size, a scale of 0.5 and a usual size of 20
    // give 10; with a scale of 1 the answer is false and the size 0.
    if (setting->FontSize > 0)
        size = setting->FontSize;
    else if (setting->FontScale != 1 && _fontSize > 0)
        size = _fontSize * setting->FontScale;
    return size != 0;
}

void LanguageSwitcher::SetFontSize(std::int32_t languageId, float size) {
    HOTFIX(SetFontSize, languageId, size);
    if (!FindFontSize(languageId)) _fontSizeSettings.Add()->LanguageID = languageId;
    // Sets all entries of the language, also repeated ones, though FindFontSize reads only the
    // first.
    for (auto& setting : _fontSizeSettings)
        if (setting->LanguageID == languageId) setting->FontSize = size;
}

bool LanguageSwitcher::AddLanguageFontSettingScale(std::int32_t languageId, float scale) {
    HOTFIX(AddLanguageFontSettingScale, languageId, scale);
    // A wrapper exists once the widget has been found, so this works only before that, and a
    // second call on the same object answers false.
    if (FindFontSize(languageId) || _handler) return false;
    CheckTargetText();
    if (!_handler) return false;
    // The cast cuts off the fraction: 18 at a scale of 0.8 is 14.4 and becomes 14.
    SetFontSize(languageId, float(int(_handler->FontSize() * scale)));
    return true;
}

bool LanguageSwitcher::AddDefaultEnglishFontScaleSetting() {
    HOTFIX(AddDefaultEnglishFontScaleSetting);
    return AddLanguageFontSettingScale(LocalizationManager::GetLanguageIdFromCode("en"), 0.8f);
}
