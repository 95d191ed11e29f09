/*
 * Lets the player pick a number of ships between 0 and a maximum by buttons, slider or keyboard,
 * and sends it with the ship's id on confirmation. Show prepares the panel for one kind of ship;
 * from then on _count is the value that every input changes and OnConfirmClick reads. Buttons and
 * keyboard go through SetCount, which clamps and updates both displays, while the slider writes
 * the count directly and relies on its own range.
 */
#include "ships/screens/shipyard/DestroyDamagedShipPanel.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/ShipSystem.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/input/UIKeyboard.h"
#include "ui/numbers/AmountText.h"

ENGINE_COMPONENT(DestroyDamagedShipPanel);

void DestroyDamagedShipPanel::Show(int shipId, int level, EShipType shipType, int count, int maxCount) {
    HOTFIX(Show, shipId, level, shipType, count, maxCount);
    GetObject().SetActive(true);
    _shipId = shipId;
    // std::clamp in SetCount needs an upper bound that is not below its lower bound of 0.
    _maxCount = std::max(maxCount, 0);
    if (const auto& icons = shipTypeIconCollection.Get()) shipTypeIcon->SetSprite(icons->GetSprite(shipType));
    levelText->SetAmount(level);
    totalAmount->SetAmount(_maxCount);
    amountSlider->SetMinValue(0);
    amountSlider->SetMaxValue(float(_maxCount));
    // SetCount clamps against _maxCount and moves the slider, so the maximum and the slider's
    // range must be in place before it.
    SetCount(count);
    if (const auto* const ship = TableManager::ShipSettings::Get(shipId)) {
        shipName->SetStringKey(ship->Name);
        LoadShipIcon(ship->IconPath());
    }
}

void DestroyDamagedShipPanel::LoadShipIcon(const std::string& path) {
    HOTFIX(LoadShipIcon, path);
    // The picture may arrive after the panel was opened for another ship. The id captured with the
    // request lets such a late one be dropped.
    ImageLoader::Load(path, {this, [this, shipId = _shipId](std::shared_ptr<Engine::Sprite> sprite) {
                                 if (shipId == _shipId) shipIcon->SetSprite(std::move(sprite));
                             }});
}

void DestroyDamagedShipPanel::SetCount(int count) {
    HOTFIX(SetCount, count);
    _count = std::clamp(count, 0, _maxCount);
    inputAmount->SetAmount(_count);
    amountSlider->SetValue(float(_count));
}

void DestroyDamagedShipPanel::OnMinusClick() {
    HOTFIX(OnMinusClick);
    SetCount(_count - 1);
}

void DestroyDamagedShipPanel::OnPlusClick() {
    HOTFIX(OnPlusClick);
    SetCount(_count + 1);
}

void DestroyDamagedShipPanel::OnSliderValueChanged() {
    HOTFIX(OnSliderValueChanged);
    // The slider can stand between whole numbers: 2.5 becomes 2 and 3.5 becomes 4. It is not moved
    // to the rounded value here; only the number beside it follows.
    _count = Core::RoundHalfToEven(amountSlider->Value());
    inputAmount->SetAmount(_count);
}

void DestroyDamagedShipPanel::OnInputAmountClick() {
    HOTFIX(OnInputAmountClick);
    if (inputField) uiKeyboard->NumberText = inputField.Get();
    uiKeyboard->Init("", 0, _maxCount, {this, [this](std::int64_t count) { SetCount(int(count)); }}, _count);
}

void DestroyDamagedShipPanel::OnCancelClick() {
    HOTFIX(OnCancelClick);
    GetObject().SetActive(false);
}

void DestroyDamagedShipPanel::OnConfirmClick() {
    HOTFIX(OnConfirmClick);
    if (auto* const ships = GetSubsystem<ShipSystem>()) ships->RequestDestroyRepairShip({{_shipId, _count}});
    GetObject().SetActive(false);
}
