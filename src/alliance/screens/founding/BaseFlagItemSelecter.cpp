/*
 * Builds one toggle for each flag element of its type and keeps the chosen id. Init has to run
 * before SetFlagId, which finds its toggle in the map that Init fills. Switching a toggle on leads
 * to OnToggle, which stores the id and lets the subclass draw the preview.
 */
#include "alliance/screens/founding/BaseFlagItemSelecter.h"

#include "engine/maths/ColorText.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "tables/growth/GuildSettings.h"

ENGINE_COMPONENT(BaseFlagItemSelecter);

void BaseFlagItemSelecter::OnStart() {
    HOTFIX(OnStart);
    Template->GetObject().SetActive(false);
}

void BaseFlagItemSelecter::Init() {
    HOTFIX(Init);
    if (std::exchange(_hasInitialized, true)) return;
    for (const auto& row : TableManager::GuildFlagSettings::GetAll()) {
        if (row.Type != int(Type.Get())) continue;
        Engine::SceneObject& option = Template->GetObject().Clone(RootParent);
        // The copy may come from a template that OnStart has already hidden.
        option.SetActive(true);
        auto* const toggle = option.Get<Engine::Toggle>();
        _idToggleHash[row.GuildFlagID] = toggle;
        toggle->onValueChanged.Add(this, [this, id = row.GuildFlagID](bool isOn) {
            // The toggle that goes off reports too; only the one that goes on is the choice.
            if (isOn) OnToggle(id);
        });
    }
}

void BaseFlagItemSelecter::OnToggle(int flagId) {
    HOTFIX(OnToggle, flagId);
    _currentFlagId = flagId;
    if (const auto* const row = TableManager::GuildFlagSettings::Get(flagId)) DoRefreshImage(*TargetImage, *row);
}

void BaseFlagItemSelecter::SetFlagId(int flagId) {
    HOTFIX(SetFlagId, flagId);
    _currentFlagId = flagId;
    const auto found = _idToggleHash.find(flagId);
    if (found != _idToggleHash.end()) found->second->SetOn(true);
}

void BaseFlagItemSelecter::DoChangeColor(Engine::RawImage& image, const std::string& code) {
    HOTFIX(DoChangeColor, image, code);
    // A code that cannot be parsed leaves the colour as it was, yet the image is still shown.
    if (const auto color = Engine::ParseColor(code)) image.SetColor(*color);
    image.SetEnabled(true);
}
