/*
 * Makes one switch per log tag by cloning a template row, and ties it to the visibility settings
 * the tag shares with the `DebugController`. Nothing is built if the application, the controller
 * or the template is absent at start.
 */
#include "tools/console/panel/DebugUILogControl.h"

#include "app/GameApp.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

ENGINE_COMPONENT(DebugUILogControl);

using Utility::Log::DebugController;

void DebugUILogControl::OnStart() {
    const GameApp* const app = GameApp::Instance();
    if (!app || !GameApp::IsInitialized()) return;
    _controller = app->GetObject().GetInChildren<DebugController>();
    if (!_controller || !templateToggle) return;
    for (auto& setting : _controller->TagList()) AddRow(*setting);
}

void DebugUILogControl::AddRow(DebugController::LogSetting& setting) {
    Engine::SceneObject& row = templateToggle->GetObject().Clone(root ? &root->GetObject() : nullptr);
    if (auto* const label = row.GetInChildren<Engine::TextGraphic>(Engine::Inactive::Include)) {
        label->SetText(setting.tagName);
        label->SetColor(setting.color);
    }
    auto& toggle = *row.Get<Engine::Toggle>();
    // Set before the listener is added, so that filling in the row does not count as a change.
    toggle.SetOn(setting.visible->Info);
    toggle.onValueChanged.Add(this, [this, visible = setting.visible.Get()](bool isOn) {
        if (isOn == visible->Info) return;
        // The switch shows `Info` alone but sets all four levels together.
        visible->Info = visible->Warning = visible->Error = visible->Exception = isOn;
        if (_controller) _controller->SetVisibility();
    });
    row.SetActive(true);
}
