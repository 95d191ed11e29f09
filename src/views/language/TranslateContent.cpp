/*
 * Shows a text in its original or translated form and keeps the state in the data object rather
 * than in the widget. OnTranslate flips between the forms if a translation is there, and otherwise
 * asks the controller, or the DoTranslate event without one. The answer has to come back through
 * OnTranslateEnd. InitTranslateContent must come first, as ShowTranslatedContent uses the data
 * without a check.
 */
#include "views/language/TranslateContent.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(TranslateContent);

void TranslateContent::InitTranslateContent(std::shared_ptr<TranslateBase> data) {
    HOTFIX(InitTranslateContent, data);
    _translateData = std::move(data);
    // Forgets a request made while this text was shown before, so OnTranslateEnd drops its answer
    // and the player can ask again.
    _translateData->Translating = false;
    if (TranslateController) TranslateController->ResetContent();
    DoResetContent.Raise();
    ShowTranslatedContent(_translateData->ShowTranslate);  // last, since a reset also changes the status
}

void TranslateContent::OnTranslate() {
    HOTFIX(OnTranslate);
    if (!_translateData || _translateData->Translating) return;
    if (_translateData->IsTranslated()) {
        ShowTranslatedContent(!_translateData->ShowTranslate);
        RefreshScrollRect.Raise();
        return;
    }
    // Set before the request goes out, because OnTranslateEnd ignores an answer that arrives while
    // the flag is off.
    _translateData->Translating = true;
    if (TranslateController)
        TranslateController->DoTranslate();
    else
        DoTranslate.Raise();
}

void TranslateContent::OnTranslateEnd(const std::string& result) {
    HOTFIX(OnTranslateEnd, result);
    if (!_translateData || !_translateData->Translating) return;
    _translateData->Translating = false;
    if (result.empty()) return;  // it failed, and the player may ask again
    _translateData->SetTranslatedContent(result);
    ShowTranslatedContent(true);
    RefreshScrollRect.Raise();
}

void TranslateContent::ShowTranslatedContent(bool show) {
    HOTFIX(ShowTranslatedContent, show);
    _translateData->ShowTranslate = show;
    if (TranslateController)
        TranslateController->SetStatus(show);
    else
        SetTranslateStatus.Raise(show);
    std::string text = show ? _translateData->TranslatedContent : _translateData->GetOriginalContent();
    const auto& maskIllegalWords = Engine::Service<IllegalWords>().process;
    // Only the original is masked; a translation is shown as it arrived. The test of the function
    // is needed because calling an empty std::function throws.
    if (!show && maskIllegalWords) text = maskIllegalWords(text);
    TextEvent.Raise(std::move(text));
}
