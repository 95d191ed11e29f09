#include "ui/input/EnterKey.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UiEvents.h"

ENGINE_COMPONENT(EnterKey);

void EnterKey::OnCreated() {
    HOTFIX(OnCreated);
    Get<Engine::InputField>()->onEndEdit.Add(this, [this](const std::string&) {
        // The key leaves the field selected; whatever else ends the edit does not.
        const auto* const selected = Engine::Service<Engine::UiEvents>().Selected();
        if (IsActiveAndEnabled() && selected == &GetObject()) onPressed.Raise();
    });
}
