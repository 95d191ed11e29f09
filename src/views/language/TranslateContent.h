#pragma once

#include <functional>

#include "ui/binding/InvokeEvents.h"
#include "views/language/LanguageTranslate.h"
#include "views/language/TranslateBase.h"

/// Masks the words that are not shown to other players; a service of the runtime. The player area fills it in.
struct IllegalWords {
    std::function<std::string(const std::string& text)> process;
};

/// Shows a text of another player, as it was written or translated. What the widget looks like is up to the events.
class TranslateContent : public BaseComponent {
public:
    StringInvokeEvent TextEvent{this, "TextEvent"};  ///< shows the text
    Engine::Field<LanguageTranslate> TranslateController{this, "TranslateController", Engine::Unset::StaysEmpty};
    // In place of the controller.
    Engine::Event<> DoTranslate{this, "DoTranslate"};
    BoolInvokeEvent SetTranslateStatus{this, "SetTranslateStatus"};

    Engine::Event<> DoResetContent{this, "DoResetContent"};        ///< there is another text
    Engine::Event<> RefreshScrollRect{this, "RefreshScrollRect"};  ///< the text has another size

    void InitTranslateContent(std::shared_ptr<TranslateBase> data);
    /// Shows the other version. The translation is asked for when it is needed first.
    void OnTranslate();
    /// The answer. An empty one leaves the text as it was written; one that nobody waits for any more is dropped.
    void OnTranslateEnd(const std::string& result);

private:
    void ShowTranslatedContent(bool show);

    std::shared_ptr<TranslateBase> _translateData;
};
