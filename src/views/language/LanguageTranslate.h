#pragma once

#include <string>

#include "account/sdk/OrvSdkRecords.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "events/component/BaseComponent.h"
#include "services/localisation/LanguageSwitcher.h"

/// Shows a message of another player in its own words or, translated by machine, in the language of the game. Stands
/// beside the text of the message, which its owner may also show itself by way of the events.
class LanguageTranslate : public BaseComponent {
public:
    /// In place of DoTranslate.
    Engine::Event<> ClickTranslateEvent{this, "ClickTranslateEvent"};
    /// In place of a change of the text.
    Engine::Event<std::string> AffectTextEvent{this, "AffectTextEvent"};
    /// In place of showing a translation that has just arrived. An empty one has failed.
    Engine::Event<std::string> TranslateResultEvent{this, "TranslateResultEvent"};

    /// For a new message.
    void ResetContent();
    /// Shows the other version. The translation is asked for when it is needed first.
    void DoTranslate();
    void SetString();
    void SetStatus(bool isTranslated);

    void OnStart() override;

private:
    enum class TranslateStatus { Original = 0, Translated = 1 };

    void OnClickTranslate();
    void OnTranslationCompleted(int key, const OrvSdk::TranslateResult& result);
    void SetAffetText(const std::string& text);
    void ShowWaiting(bool isWaiting);

    Engine::Field<LanguageSwitcher> LanguageStatus{this, "LanguageStatus"};
    Engine::Field<Engine::SceneObject> LoadingIcon{this, "LoadingIcon"};
    Engine::Field<Engine::Button> TranslateButton{this, "TranslateButton", &LanguageTranslate::OnClickTranslate};
    Engine::Field<Engine::Text> OriginalText{this, "OriginalText"};

    TranslateStatus _status = TranslateStatus::Original;
    std::string _originalText;
    std::string _translateText;
    int _request = 0;  ///< goes up with each request and message, so that a late answer is told apart
};
