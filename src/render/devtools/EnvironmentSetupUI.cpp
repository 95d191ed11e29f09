/*
 * Offers a choice of server type by button, or takes the stored one when a countdown ends, then
 * passes it on and leads to the next scene. OnCreated reads the stored choice and connects the
 * buttons, OnShow starts the countdown afresh, and OnFrame runs it down. Every way ends in Choose,
 * which acts once per showing and leaves the work to SwitchTo.
 */
#include "render/devtools/EnvironmentSetupUI.h"

#include "app/GameApp.h"
#include "app/scenes/IInitialScene.h"
#include "app/settings/StaticGameSetting.h"
#include "engine/device/StoredSettings.h"
#include "engine/object/Scene.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "events/bus/EventSystem.h"
#include "resources/patch/PatchManager.h"

ENGINE_COMPONENT(EnvironmentSetupUI);

void EnvironmentSetupUI::OnCreated() {
    HOTFIX(OnCreated);
    // Without a stored choice _envType stays empty: the count and the default button are hidden,
    // and OnFrame never chooses by itself.
    if (const auto& stored = Engine::Service<Engine::StoredSettings>(); stored.Has(s_ENV_LABEL))
        _envType = RemoteServerType(stored.Integer(s_ENV_LABEL));
    if (countText) countText->GetObject().SetActive(_envType.has_value());
    if (defaultChoice) {
        defaultChoice->GetObject().SetActive(_envType.has_value());
        defaultChoice->onClick.Add(this, [this] {
            if (_envType) Choose(*_envType);
        });
    }
    _countdown = countdown;

    for (const auto& check : envChecks) {
        Engine::Button* const button = check->button;
        if (!button) continue;
        // The default button takes on the colour of the button for the same type.
        if (defaultChoice && _envType == check->type.Get() && defaultChoice->targetGraphic && button->targetGraphic)
            defaultChoice->targetGraphic->SetColor(button->targetGraphic->GetColor());
        button->onClick.Add(this, [this, type = check->type.Get()] { Choose(type); });
    }
    UIRootHandler::OnCreated();  // last, since it shows the window
}

void EnvironmentSetupUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    GameApp::Instance()->Initialize();
    std::optional<std::string> label;
    // The first entry of the stored type gives the name. A type that is not listed shows as
    // "default", yet the countdown still takes it.
    for (const auto& check : envChecks)
        if (!label && _envType == check->type.Get()) label = check->name;
    if (defaultEnv) defaultEnv->SetText(label.value_or("default"));
    _countdown = countdown;
    _selected = false;
}

void EnvironmentSetupUI::OnFrame() {
    HOTFIX(OnFrame);
    if (_selected || !_envType) return;
    const int before = int(_countdown);
    _countdown -= GetRuntime().Time().delta;
    // The text changes only with the whole number: from 4.02 to 3.99 it goes from 4 to 3.
    if (countText && int(_countdown) != before) countText->SetText(std::to_string(int(_countdown)));
    if (_countdown <= 0) Choose(*_envType);
}

void EnvironmentSetupUI::Choose(RemoteServerType type) {
    HOTFIX(Choose, type);
    // Sets the flag and reads its old value in one step, so a click and the countdown cannot both
    // switch.
    if (std::exchange(_selected, true)) return;
    SwitchTo(type);
    DestroyUI();
}

void EnvironmentSetupUI::SwitchTo(RemoteServerType type) {
    HOTFIX(SwitchTo, type);
    // The type is stored in the settings before the event goes out and the patch manager hears
    // that it is ready, so whoever reads it then finds the new one.
    if (auto* const setting = Utility::StaticGameSetting::Instance()) setting->BuildVersion().SetServerType(type);
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(EnvironmentSwitchEvent::Allocate(type));
    Utility::Resource::PatchManager::Instance()->SetServerTypeReady(true);
    if (auto* const scene = GetRuntime().GetScenes().FindFirst<Utility::Scene::IInitialScene>()) scene->GoToNextScene();
    auto& stored = Engine::Service<Engine::StoredSettings>();
    stored.Set(s_ENV_LABEL, std::int32_t(type));
    stored.Save();
}
