/*
 * Opens the preview stage for a shared ship and wires five labels to it. The table in Labels ties
 * each part type to its card, its hint layout and its anchor on the preview, and the loops go
 * through it instead of naming the cards. OnShow takes the data, looks up the ship and opens the
 * stage. From then on the preview's angle callback shows and hides the labels, until OnHide undoes
 * the wiring.
 */
#include "ships/screens/details/ShipShareUI.h"

#include "app/CommonNames.h"
#include "battle/units/records/PartModule.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/AssetFields.h"
#include "engine/template/Operations.h"
#include "ships/ShipShareInitData.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/details/ShipAttrView.h"
#include "ships/screens/details/ShipPreview.h"
#include "ships/screens/details/ShipSharePartDisplay.h"
#include "tables/ships/ShipSettings.h"
#include "ui/effects/TransitionController.h"
#include "ui/windows/UIRootHandler.h"

ENGINE_COMPONENT(ShipShareUI);
ENGINE_OPERATION(ShipShareUI, OnShow);
ENGINE_OPERATION(ShipShareUI, OnHide);
ENGINE_OPERATION(ShipShareUI, OnBackButton);
ENGINE_OPERATION(ShipShareUI, OnClickDetail);
ENGINE_ASSET(ShipHintConfigs);

/// The label of a kind of part, where it stands, and the point of the model that its line leads to.
struct ShipShareUI::Label {
    EPartType type;
    Engine::Field<ShipSharePartDisplay> ShipShareUI::*display;
    Engine::Field<PartHintConfig> ShipHintConfig::*config;
    Engine::Ref<Engine::Transform> ShipPreview::*center;
};

// The rows hold pointers to members, so one constant table serves every instance. A further kind
// of part needs a row here and a member in ShipShareUI, ShipHintConfig and ShipPreview.
const std::array<ShipShareUI::Label, 5>& ShipShareUI::Labels() {
    using enum EPartType;
    using Config = ShipHintConfig;
    using Preview = ShipPreview;
    static constexpr std::array<Label, 5> labels{
        {{eWeapon, &ShipShareUI::weapon, &Config::weapon, &Preview::weaponCenter},
         {eArmor, &ShipShareUI::armor, &Config::armor, &Preview::armorCenter},
         {eEngine, &ShipShareUI::engine, &Config::engine, &Preview::engineCenter},
         {eOther, &ShipShareUI::bridge, &Config::bridge, &Preview::bridgeCenter},
         {eSupport, &ShipShareUI::support, &Config::support, &Preview::supportCenter}}};
    return labels;
}

ShipShareUI::Parts ShipShareUI::KnownParts(const Parts& parts) {
    Parts known;
    // Unknown parts are skipped before they count, so they take no place from known ones. Beyond
    // the limit, later parts are dropped.
    for (const auto& part : parts)
        if (part && part->GetItemSetting() && known.size() < GameLogic::PartModule::s_MaxPartCount)
            known.push_back(part);
    return known;
}

void ShipShareUI::OnShow() {
    constexpr int ShipWithoutData = 301;
    if (const auto* const data = Engine::DataAs<ShipShareInitData>(root->InitData())) {
        _usedShipID = data->shipId;
        _usedPartData = KnownParts(data->equips);
    }
    // The id is 0 if no data has come yet or if the last ship was unknown.
    if (_usedShipID == 0) _usedShipID = ShipWithoutData;
    const auto* const ship = ShipPreview::FindShip(_usedShipID);
    if (!ship) {
        Debug::LogWarningFormat("There is no ship {0}, which was shared", _usedShipID);
        // Forgets the unknown id, or the next opening without data would fail on it again.
        _usedShipID = 0;
        return root->DestroyUI();
    }
    _transitionController->TurnPage(1);
    OnShipPreview(*ship);
}

void ShipShareUI::OnShipPreview(const TableManager::ShipSetting& ship) {
    ShipPreview& preview = _stage.Open(*_shipPreviewTemplate.Get(), _shipPreviewLocation);
    preview.needCheckLock = false;
    displayTitle.Raise(ship.Name);
    ImportShipHintConfig(ship.Type);
    for (const Label& label : Labels()) {
        ShipSharePartDisplay& display = *(this->*label.display);
        std::shared_ptr<PartInfoBind> shown;
        // The last part of a type wins: of two weapons, the card shows the second. If there is
        // none, null empties the label.
        for (const auto& part : _usedPartData)
            if (part->Type == label.type) shown = part;
        display.SetPartData(shown);
        // The preview places this end over the parts of its kind, so it is handed over before the
        // refresh below.
        preview.*label.center = display.EnterScene(preview.GetTransform());
    }
    preview.angleChange = {this, &ShipShareUI::OnRotateChange};
    // Part type 0 asks for the whole ship instead of a single kind of part.
    preview.RefreshShipByPart(_usedShipID, _usedPartData, 0);
    _shipAttrView->SetEquipInfo(_usedPartData);
    _shipAttrView->Refresh(false);
}

void ShipShareUI::ImportShipHintConfig(int shipType) {
    if (!_configs.Get()) return;
    for (const auto& config : _configs.Get()->datas) {
        // A ship type without an entry leaves the labels with the layout they had.
        if (int(config->shipType.Get()) != shipType) continue;
        for (const Label& label : Labels()) (this->*label.display)->SetConfig(*((*config).*label.config));
        return;
    }
}

void ShipShareUI::OnRotateChange(float yaw) {
    for (const Label& label : Labels()) (this->*label.display)->HandleHintShowOrHide(yaw);
}

void ShipShareUI::OnHide() {
    // The ends have to leave before the stage closes, because that destroys the preview they hang
    // under. This also works if nothing was opened: ends that were never made are skipped, and
    // Close returns early.
    for (const Label& label : Labels()) {
        (this->*label.display)->LeaveScene();
        (this->*label.display)->Hide();
    }
    _stage.Close();
}

void ShipShareUI::OnBackButton() {
    root->DestroyUI();
}

void ShipShareUI::OnClickDetail() {
    // Flips between pages 0 and 1, as 1 - 1 is 0 and 1 - 0 is 1.
    _transitionController->TurnPage(1 - _transitionController->Page());
}
