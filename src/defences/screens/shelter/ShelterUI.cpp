/*
 * Runs the shelter window: it reads the ships, the capacity and the hiding job from the subsystems
 * and hands them to the list and the progress bar. Events that can change this data lead to
 * RefreshUI, which also switches between the layout for choosing and the one for a running job.
 * Requests do not close the window themselves; the events that answer them do so through Leave.
 * The player's choice lives in the ContentFiller, so it survives a refresh and is dropped in
 * OnHide.
 */
#include "defences/screens/shelter/ShelterUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "core/text/ORVUtility.h"
#include "defences/screens/shelter/ShelterListContentFiller.h"
#include "defences/screens/shelter/ShelterProcessBarData.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/ShipSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "views/progress/ProductProcessBar.h"

ENGINE_COMPONENT(ShelterUI);

void ShelterUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener<RequestHideShipEvent>([this] { Leave("{Shelter_Into}"); });
    RegisterListener<RequestCancelHideShipEvent>([this] { Leave("{Shelter_Msg_Back}"); });
    RegisterListener<NotifyShipRefreshEvent>(&ShelterUI::RefreshUI);
    RegisterListener<ScheduleListInitializeEvent>(&ShelterUI::RefreshUI);
    RegisterListener<OnSpaceInfoChanged>(&ShelterUI::RefreshUI);  // the shelter may hold more
    RegisterListener(&ShelterUI::OnDueSchedule);
}

void ShelterUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const space = Engine::DataAs<Engine::Ref<BuildingSpace>>(InitData());
    // Stays null when the window was opened without a space; Leave then does not touch the camera.
    _buildingSpace = space ? *space : nullptr;
    RefreshUI();
    // Has to follow RefreshUI, which gives the list its stacks and any hidden ships. The other way
    // round, it would choose from missing or outdated stacks.
    ContentFiller->Begin();
}

void ShelterUI::OnHide() {
    // Begin chooses only when the map is empty, so a choice left over from this visit would keep
    // the next one from starting with a full shelter.
    ContentFiller->Forget();
}

void ShelterUI::RefreshUI() {
    HOTFIX(RefreshUI);
    const auto* const ships = GetSubsystem<ShipSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Without either subsystem the window keeps what it shows.
    if (!ships || !player) return;
    const auto withCommas = [](int count) { return ORVUtility::ConvertIntToStringWithCommas(count); };
    MaxShelterCount->SetStringKey("Shelter_LimitCount", {withCommas(player->MaxHidArmySizeAdd().Value())});
    AllShipCountText->SetStringKey("Shelter_TotalCount", {withCommas(ships->ShipSet().GetAllTypeShipCount())});

    const bool isHiding = ships->ShipInShelter().IsAnyShip();
    ProcessUILayout->SetActive(isHiding);
    Mask->SetActive(isHiding);
    MainUILayout->SetActive(!isHiding);
    // The order matters: this cuts the player's choice to the current stacks, then the hidden
    // ships, if there are any, replace it.
    ContentFiller->SetShipDatas(GetShipData(*ships));
    ContentFiller->SetShelterCount(ships->ShipInShelter());
    if (isHiding) RefreshProcessBar();
}

std::vector<std::shared_ptr<ShipSetInfo>> ShelterUI::GetShipData(const ShipSystem& ships) {
    HOTFIX_STATIC(ShelterUI, GetShipData, ships);
    std::vector<std::shared_ptr<ShipSetInfo>> stacks;
    // The hidden ships have to be among the stacks, because the rows show them as chosen amounts
    // out of the stack's count. The combined set lives only until the loop ends; the shared
    // pointers keep the stacks alive beyond it.
    for (const auto& [shipId, stack] : ShipSet(ships.ShipSet(), ships.ShipInShelter())) stacks.push_back(stack);
    return stacks;
}

void ShelterUI::RefreshProcessBar() {
    HOTFIX(RefreshProcessBar);
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    const auto job = schedules ? schedules->TryGetScheduleByType(EScheduleType::eHide_Army) : nullptr;
    // Ships can be hidden while no job is found, for instance before the schedule list has
    // arrived. The bar then gets null, and ScheduleListInitializeEvent leads to another refresh.
    ProductProcessBar->RefreshView(job ? std::make_shared<ShelterProcessBarData>(job->UId) : nullptr);
}

void ShelterUI::OnDueSchedule(const NotifyShipDueScheduleEvent& event) {
    HOTFIX(OnDueSchedule, event);
    // Schedules of other types do not change what the shelter holds.
    if (event.scheduleInfo->Type == EScheduleType::eHide_Army) RefreshUI();
}

void ShelterUI::Leave(const char* hint) {
    HOTFIX(Leave, hint);
    // A late answer leaves the player where he is by now.
    if (IsVisible()) {
        UIManager::Instance()->DestroyAllBacktrack();
        DestroyUI();
        if (_buildingSpace) _buildingSpace->BackCameraToRecordY();
    }
    // Shown even if the player has already left the window, since the request has succeeded all
    // the same.
    HintManager::PushHintMessage(hint);
}

void ShelterUI::OnBackClick() {
    HOTFIX(OnBackClick);
    DestroyUI();
}

void ShelterUI::OnCancelClick() {
    HOTFIX(OnCancelClick);
    // The window stays open until RequestCancelHideShipEvent arrives and calls Leave.
    if (auto* const ships = GetSubsystem<ShipSystem>()) ships->RequestCancelHideShip();
}

void ShelterUI::OnSortClick() {
    HOTFIX(OnSortClick);
    ContentFiller->ChangeSortOrder();
}
