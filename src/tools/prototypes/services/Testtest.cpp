#include "tools/prototypes/services/Testtest.h"

#include "account/screens/notifications/NotificationUI.h"
#include "engine/loop/Runtime.h"

ENGINE_COMPONENT(Testtest);

void Testtest::OnStart() {
    const auto logs = [this](const char* text) {
        return NotificationUI::Action(this,
                                      [this, text] { GetRuntime().GetLog().Write(Engine::LogLevel::Info, text); });
    };
    NotificationUI::ShowSpecialGift("Title", "Upper text", "Lower text", logs("123"), logs("456"));
}
