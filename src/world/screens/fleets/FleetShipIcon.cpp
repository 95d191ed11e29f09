/*
 * Draws one stack of ships and passes taps on it to its owner through callbacks. Init stores the
 * type and the maximum, then fills picture, level and type from the ship table and ends with the
 * count, which can later be changed alone through UpdateCount. Pictures load asynchronously, so
 * the last path asked for decides which result is shown.
 */
#include "world/screens/fleets/FleetShipIcon.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(FleetShipIcon);

void FleetShipIcon::Init(int shipId, int count, int maxFleetSize, Type type) {
    HOTFIX(Init, shipId, count, maxFleetSize, type);
    // Both fields must be set before the calls below: ShowRemoveButton reads the type and
    // UpdateCount divides by the maximum.
    _type = type;
    _maxFleetSize = maxFleetSize;
    ShowRemoveButton();
    if (const auto* const ship = TableManager::ShipSettings::Get(shipId)) {
        LoadShipIcon(ship->IconPath());
        LevelText->SetText(std::to_string(ship->Level));
        // A switcher with its own config takes the type as it is; otherwise its states count from
        // 0, so type 1 picks state 0.
        if (TypeIcon) TypeIcon->Switch(TypeIcon->IsUseConfig() ? ship->Type : ship->Type - 1);
    }
    if (ObjSwitch) ObjSwitch->Switch(int(type));
    UpdateCount(count);
}

void FleetShipIcon::LoadShipIcon(const std::string& path) {
    HOTFIX(LoadShipIcon, path);
    _iconPath = path;
    // Hides the picture of the former ship while the new one still has to be loaded; a sprite
    // already at hand needs no such gap.
    if (!ImageLoader::HadSprite(path)) ShipIcon->SetEnabled(false);
    const auto show = [this, path](std::shared_ptr<Engine::Sprite> sprite) {
        if (path != _iconPath) return;  // it shows other ships by now
        ShipIcon->SetSprite(std::move(sprite));
        ShipIcon->SetEnabled(true);
    };
    ImageLoader::Load(path, ImageLoader::SpriteCallback(this, show));
}

void FleetShipIcon::SetEditMode(bool edit) {
    HOTFIX(SetEditMode, edit);
    _edit = edit;
    (edit ? ShowEditEvent : HideEditEvent).Raise();
    ShowRemoveButton();
}

void FleetShipIcon::ShowRemoveButton() {
    HOTFIX(ShowRemoveButton);
    if (RemoveButton) RemoveButton->GetObject().SetActive(_type == Type::Normal && !_edit);
}

void FleetShipIcon::UpdateCount(int count) {
    HOTFIX(UpdateCount, count);
    constexpr Engine::Color Grey{0.5f, 0.5f, 0.5f, 1};
    // A maximum below 1 gives 0 instead of a division by zero; 50 ships of 200 give 0.25.
    const float ratio = _maxFleetSize < 1 ? 0 : float(count) / float(_maxFleetSize);
    if (CountText) CountText->SetText(Core::Format("{0:#,0}", count));
    if (CapacityIcon) CapacityIcon->SetFillAmount(ratio);
    if (CapacityText) CapacityText->SetText(CapacityString(count, ratio));
    ShipIcon->SetColor(count != 0 ? Engine::Color::White() : Grey);
}

std::string FleetShipIcon::CapacityString(int count, float ratio) const {
    HOTFIX(CapacityString, count, ratio);
    if (ShowNumber) return Core::Format("{0:#,0}", count);
    // Cut off, not rounded, so that 199 of 200 reads 99% and a stack that is not full never looks
    // full.
    const int percent = Core::Truncate(ratio * 100);
    if (FullString->empty()) return Core::Format("{0}%", std::clamp(percent, 1, 100));
    return ratio < 1 ? Core::Format("{0}%", percent) : LocalizationManager::GetTextValue("{UI_CommandCenter_Info_16}");
}

void FleetShipIcon::OnClick() {
    HOTFIX(OnClick);
    OnClickEvent();
}

void FleetShipIcon::OnClickRemove() {
    HOTFIX(OnClickRemove);
    OnClickRemoveEvent();
}
