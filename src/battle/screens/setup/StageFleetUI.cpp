/*
 * Runs the window in which a player picks captains for a stage. It works on its own copy of the
 * choice, which the captain editor and the automatic selection both change, and each change
 * refreshes the button text and the power shown for each ship type. Confirming stores the copy on
 * the device and hands it to the caller, after a question if captains are available but none was
 * picked. Returning does neither.
 */
#include "battle/screens/setup/StageFleetUI.h"

#include <algorithm>
#include <ranges>
#include <tuple>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/setup/StageFleetSave.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"
#include "core/text/ORVUtility.h"
#include "engine/device/StoredSettings.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/FullShipViewInfo.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tables/world/StageSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "world/screens/fleets/FleetCaptainAbilityUI.h"
#include "world/screens/fleets/FleetEditCaptainUI.h"

ENGINE_COMPONENT(StageFleetUI);

namespace {

constexpr const char* NobodyBox = "NobodyAlong";

}  // namespace

void StageFleetUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto& data = Engine::TakeData<StageFleetUIData>(InitData());
    _stageSetting = TableManager::PVEStageSettings::Get(data.stageId);
    // The copy keeps the caller's choice unchanged if the player returns. The caller must pass a
    // save, since it is dereferenced here.
    _fleetSave = std::make_shared<StageFleetSave>(*data.save);
    _onCompleted = data.onCompleted;
    _fleetEditCaptainUI->OnModified = {this, &StageFleetUI::RefreshAutoCaptain};
    ShowCaptains();
}

void StageFleetUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    // The question's yes calls back into this window, so the question must not outlast it.
    MessageBoxManager::Withdraw(NobodyBox);
}

void StageFleetUI::ShowCaptains() {
    HOTFIX(ShowCaptains);
    // The editor changes the slots in place.
    _fleetEditCaptainUI->Init({_fleetSave, &_fleetSave->captains}, false);
    // Needed here as well as in the editor's callback, because the slots may have been filled from
    // code.
    RefreshAutoCaptain();
}

int StageFleetUI::GetMaxFleetSize() const {
    HOTFIX(GetMaxFleetSize);
    // Without a stage row the size is 0.
    return _stageSetting ? _stageSetting->ArmySizeBase : 0;
}

bool StageFleetUI::HasCaptains() const {
    HOTFIX(HasCaptains);
    return std::ranges::any_of(_fleetSave->captains, [](int id) { return id != 0; });
}

void StageFleetUI::AutoSelectCaptain() {
    HOTFIX(AutoSelectCaptain);
    // One button does both jobs: with any slot taken it clears. Past this line all slots are
    // therefore 0.
    if (HasCaptains()) return _fleetEditCaptainUI->OnClickClearCaptain();
    std::vector<std::pair<int, int>> strongest;  // power and id
    if (const auto* const system = GetSubsystem<CaptainSystem>())
        for (const auto& [id, captain] : system->CaptainGroupInst().CaptainDict)
            strongest.emplace_back(captain->Power(), id);
    // Sorts by power and then by id, both falling: of (900, 3) and (900, 7) the captain with id 7
    // comes first.
    std::ranges::sort(strongest, std::ranges::greater());
    // Only a hint; the rest still runs and copies nothing.
    if (strongest.empty()) HintManager::PushHintMessage("UI_Fleet_NoCaptain");
    // With three captains and five slots, three are copied and the last two stay 0 from before.
    const auto count = std::min(strongest.size(), _fleetSave->captains.size());
    std::ranges::copy(strongest | std::views::take(count) | std::views::values, _fleetSave->captains.begin());
    // The slots were written behind the editor's back, so it has to be initialised again.
    ShowCaptains();
}

void StageFleetUI::RefreshAutoCaptain() {
    HOTFIX(RefreshAutoCaptain);
    _autoCaptainText->SetStringKey(HasCaptains() ? "{UI_CommandCenter_Info_46}" : "{UI_CommandCenter_Info_13}");
    // Rows and types pair up by index, so this order must match the order of the rows in the
    // window. The loop stops at the shorter of the two.
    static constexpr std::array Types{EShipType::EBattleShip, EShipType::EDestroyer, EShipType::ESubmarine,
                                      EShipType::EAircraftCarrier};
    for (std::size_t row = 0; row < std::min(_shipTypeForce.Size(), Types.size()); ++row)
        UpdateShipForce(*_shipTypeForce[row], Types[row]);
}

void StageFleetUI::UpdateShipForce(FleetCaptainAbilityItemUI& view, EShipType type) {
    HOTFIX(UpdateShipForce, view, type);
    // A missing stage row counts as a type that may not be used, and no power is worked out.
    if (!_stageSetting || !_stageSetting->AllowsShipType(type)) return view.Init("{UI_Stage_NotUse}", "");
    using Power = FullShipViewInfo::PowerType;
    // Measures a full stack of the stage's base army size, not the number of ships the player has.
    const auto ships = _fleetSave->GetViewInfo(ShipyardTools::GetMaxProducibleShipId(type, true), GetMaxFleetSize());
    const int withParts = ships.GetPower(Power::WithParts, false);
    // The second figure is what full power adds to the power with parts: 1,500 against 1,200 shows
    // as 1,200 and +300.
    const int gain = ships.GetPower(Power::Full, true) - withParts;
    view.Init(ORVUtility::ConvertIntToStringWithCommas(withParts),
              "+" + ORVUtility::ConvertIntToStringWithCommas(gain));
}

void StageFleetUI::OnConfirmFleet() {
    HOTFIX(OnConfirmFleet);
    const auto* const system = GetSubsystem<CaptainSystem>();
    // Asks only if there is a captain to send and none was chosen. A player without captains could
    // not answer the question by picking one, so the fleet is taken at once.
    if (HasCaptains() || !system || system->CaptainGroupInst().CaptainDict.empty()) return TakeFleet();
    MessageBoxManager::Ask({.name = NobodyBox,
                            .title = "{UI_Stage_FleetTitle}",
                            .content = "{UI_Stage_NobodyAlong}",
                            .onYes = {this, &StageFleetUI::TakeFleet}});
}

void StageFleetUI::TakeFleet() {
    HOTFIX(TakeFleet);
    DestroyUI();
    Engine::Service<Engine::StoredSettings>().Set(StageFleetSave::SettingKey, _fleetSave->ToJson());
    // The caller gets the working copy itself, after it has been stored.
    if (_onCompleted) _onCompleted(_fleetSave);
}

void StageFleetUI::Return() {
    HOTFIX(Return);
    DestroyUI();
}
