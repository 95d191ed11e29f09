/*
 * Binds one handler to each of two test events at start.
 */
#include "events/component/EditableEventTest.h"

#include "events/component/EditableEvent.h"

ENGINE_COMPONENT(EditableEventTest);

void EditableEventTest::OnStart() {
    // The handlers keep the bare pointer, so pass literals or text that outlives them.
    const auto show = [this](const char* text) {
        return [this, text](EditableEvent&) {
            if (_gameStateText) _gameStateText->SetText(text);
        };
    };
    RegisterEditableEventListener(EditableEventName::TestEvent, show("遊戲開始"));
    RegisterEditableEventListener(EditableEventName::TestEvent2, show("遊戲結束"));
}
