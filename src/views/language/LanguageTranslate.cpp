/*
 * Switches a message between its original and its translated text. A click goes to the owner's
 * event if that has a listener, else to DoTranslate, which asks for the translation once and
 * afterwards only flips between the two stored texts. The status decides which text SetString
 * shows next, so text and status have to change together. ResetContent has to be called when the
 * component gets another message, or the old translation would be shown for it.
 */
#include "views/language/LanguageTranslate.h"

#include "account/sdk/OrvSdkCross.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"

using OrvSdk::OrvSdkCross;

ENGINE_COMPONENT(LanguageTranslate);

void LanguageTranslate::OnStart() {
    HOTFIX(OnStart);
    if (_request == 0) ResetContent();  // else it has a message already
}

void LanguageTranslate::ResetContent() {
    HOTFIX(ResetContent);
    SetStatus(false);
    _originalText.clear();
    _translateText.clear();
    ++_request;
    ShowWaiting(false);
}

void LanguageTranslate::OnClickTranslate() {
    HOTFIX(OnClickTranslate);
    if (ClickTranslateEvent.Empty())
        DoTranslate();
    else
        ClickTranslateEvent.Raise();
}

void LanguageTranslate::DoTranslate() {
    HOTFIX(DoTranslate);
    if (!_translateText.empty()) {
        SetString();
        return;
    }
    // Read before SetAffetText can replace the text, since this copy is what the player gets back
    // when switching to the original.
    _originalText = OriginalText->GetText();
    ShowWaiting(true);
    // If request 3 is under way and ResetContent raises the counter to 4, the answer to 3 no
    // longer matches and is dropped. Otherwise it would put the translation of the old message
    // beside the new one.
    const auto complete = [this, request = ++_request](int key, const OrvSdk::TranslateResult& result) {
        if (request == _request) OnTranslationCompleted(key, result);
    };
    OrvSdkCross::Instance()->Translate(Localization::LocalizationManager::CurrentLanguageCode(), _originalText,
                                       {this, complete});
}

void LanguageTranslate::OnTranslationCompleted(int key, const OrvSdk::TranslateResult& result) {
    HOTFIX(OnTranslationCompleted, key, result);
    ShowWaiting(false);
    _translateText = result.translatedString;
    // With a listener neither the status nor the text changes here; that is left to the listener.
    if (!TranslateResultEvent.Empty())
        TranslateResultEvent.Raise(_translateText);
    else if (!_translateText.empty())  // else it failed, and the player may ask again
        SetString();
}

void LanguageTranslate::SetString() {
    HOTFIX(SetString);
    const bool isTranslated = _status == TranslateStatus::Original;
    SetStatus(isTranslated);
    SetAffetText(isTranslated ? _translateText : _originalText);
}

void LanguageTranslate::SetStatus(bool isTranslated) {
    HOTFIX(SetStatus, isTranslated);
    _status = isTranslated ? TranslateStatus::Translated : TranslateStatus::Original;
    LanguageStatus->SetStringKey(isTranslated ? "UI_Chat_Translated" : "UI_Chat_Original");
}

void LanguageTranslate::SetAffetText(const std::string& text) {
    HOTFIX(SetAffetText, text);
    if (AffectTextEvent.Empty())
        OriginalText->SetText(text);
    else
        AffectTextEvent.Raise(text);
}

void LanguageTranslate::ShowWaiting(bool isWaiting) {
    HOTFIX(ShowWaiting, isWaiting);
    LoadingIcon->SetActive(isWaiting);
    TranslateButton->GetObject().SetActive(!isWaiting);
}
