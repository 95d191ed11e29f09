/*
 * Fills the buttons shown around a focused building from rows of the building tables. A function
 * button also looks up the job, wall or quest state behind its function and reports clicks to
 * BuildingFocusUi by index. An option button presents a building with name and icon, and
 * BuildingFocusButton is a label that skips work when asked to show the same thing again. The
 * first two also take a name by which tutorial lessons can find them.
 */
#include "base/screens/hud/BuildingFocusButtons.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "base/screens/hud/BuildingFocusUi.h"
#include "defences/wall/CityWallSystem.h"
#include "defences/wall/GateBind.h"
#include "defences/wall/GateScheduleInfo.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestGroup.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/ShipSystem.h"
#include "tables/base/BuildingSettings.h"
#include "tutorial/hooks/FocusGuiPlugin.h"
#include "ui/images/SpriteSwitcher.h"

ENGINE_COMPONENT(BuildingFocusFunctionBtn);
ENGINE_COMPONENT(BuildingFocusOptionBtn);
ENGINE_COMPONENT(BuildingFocusButton);

namespace {

// Button id 12 becomes "BuildingButton_12". Function and option buttons both build their names
// here, so that the two kinds match.
std::string NameForLessons(int buttonId) {
    return Core::Format("BuildingButton_{0}", buttonId);
}

}  // namespace

// Can be called again for the same button: every mark is set anew, and GetOrAdd keeps a second
// plugin from being attached. The row is kept by pointer and must outlive its use here.
void BuildingFocusFunctionBtn::SetBuildingButtonSetting(int index,
                                                        const TableManager::BuildingButtonSetting& btnSetting) {
    HOTFIX(SetBuildingButtonSetting, index, btnSetting);
    _index = index;
    _buttonSetting = &btnSetting;
    functionNameText->SetStringKey(btnSetting.Name);
    icon->Switch(btnSetting.BuildingButtonID);
    GetObject().GetOrAdd<FocusGuiPlugin>().SetPluginName(NameForLessons(btnSetting.BuildingButtonID));
    _scheduleInfo = FindJob(btnSetting.BuildingButtonID);

    const auto id = BuildingButtonId(btnSetting.BuildingButtonID);
    const auto* const wall = id == BuildingButtonId::Defence ? GetSubsystem<CityWallSystem>() : nullptr;
    // Busy means a job was found or, for the defence button alone, that the wall has no captain
    // equipped. For other buttons wall is null and only the job counts.
    busyIcon->SetActive(_scheduleInfo || (wall && !wall->IsCaptainEquiped()));
    const auto* const quests = id == BuildingButtonId::Orders ? GetSubsystem<AchievementSystem>() : nullptr;
    // Buttons other than Orders pass 0, which also hides a count left from an earlier use.
    ShowCount(quests && quests->QuestGroup() ? quests->QuestGroup()->UnCollectedCount : 0);
}

// Translates the button to a kind of schedule, finds a running job of that kind and then makes
// sure that it belongs to this building. Null means that the button has nothing running, including
// buttons without a kind in the list.
std::shared_ptr<BaseScheduleInfo> BuildingFocusFunctionBtn::FindJob(int buttonId) const {
    HOTFIX(FindJob, buttonId);
    const auto id = BuildingButtonId(buttonId);
    const auto kinds = BuildingFocusUi::ButtonIdToScheduleIdList();
    const auto kind = std::ranges::find(kinds, id, &BuildingFocusUi::ButtonJob::button);
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    if (kind == kinds.end() || !schedules) return nullptr;

    auto job = schedules->TryGetScheduleByType(kind->type);
    if (!job) {
        // A burning gate counts as busy although no schedule exists for it, so its info is made
        // from the gate itself. Other buttons without a job end here with null.
        const auto* const wall = id == BuildingButtonId::RepairGate ? GetSubsystem<CityWallSystem>() : nullptr;
        const bool isBurning = wall && wall->Gate() && wall->Gate()->state == EGateState::eBurning;
        return isBurning ? std::make_shared<GateScheduleInfo>(wall->Gate()) : nullptr;
    }
    // Builders and shipyards may be at work on another space.
    const int spaceId = buildingFocusUi->SpaceId();
    if (id == BuildingButtonId::Upgrade) {
        // The first entry of an upgrade job's State is compared with the space id. If it is 7 and
        // this is space 5, the builders are busy elsewhere and the button stays quiet.
        if (job->State.empty() || job->State.front() != spaceId) return nullptr;
    } else if (id == BuildingButtonId::BuildShips || id == BuildingButtonId::UpgradeShips) {
        const auto* const ships = GetSubsystem<ShipSystem>();
        // The job found by type may belong to another shipyard, so ShipSystem is asked for the one
        // of this space, with 0 for none. Its type is compared as well, so that building ships
        // does not mark the button for upgrading them.
        const int jobId = ships ? ships->GetScheduleIdFromSpaceId(spaceId) : 0;
        job = jobId != 0 ? schedules->TryGetScheduleByUId(jobId) : nullptr;
        if (!job || job->Type != kind->type) return nullptr;
    }
    return std::make_shared<NormalScheduleInfo>(job, false);
}

// A count of 0 hides the mark, 99 is shown as it is, and 150 shows 99 together with the postfix.
void BuildingFocusFunctionBtn::ShowCount(int count) {
    HOTFIX(ShowCount, count);
    constexpr int MostShown = 99;
    hintIcon->SetActive(count > 0);
    if (count <= 0) return;
    hintAmountText->SetText(std::to_string(std::min(count, MostShown)));
    hintPostfix->SetActive(count > MostShown);
}

void BuildingFocusFunctionBtn::OnClick() {
    HOTFIX(OnClick);
    buildingFocusUi->OnBuildingFunctionClick(_index);
}

void BuildingFocusOptionBtn::SetBuildingSetting(const TableManager::BuildingSetting& buildingSetting) {
    HOTFIX(SetBuildingSetting, buildingSetting);
    _buildingSetting = &buildingSetting;
    // Lessons that lead to a building need not know whether it stands already.
    GetObject().GetOrAdd<FocusGuiPlugin>().SetPluginName(NameForLessons(int(BuildingButtonId::Upgrade)));
    buildingNameText->SetStringKey(buildingSetting.Name);
    // The icon collection may be unset; the name is then shown and the icon left as it was.
    if (const auto& icons = buildingIconsCollection.Get())
        buildingIcon->SetSprite(icons->GetSprite(buildingSetting.IconResources));
}

void BuildingFocusButton::SetBuildingButtonInfo(const TableManager::BuildingButtonSetting& btnSetting) {
    HOTFIX(SetBuildingButtonInfo, btnSetting);
    // The same button again needs no new text. Clearing the building fields below makes the other
    // overload set its text when the label turns back to a building.
    if (_buildingButtonId == btnSetting.BuildingButtonID) return;
    _buildingButtonId = btnSetting.BuildingButtonID;
    _buildingType = _buildingId = 0;
    languageSwitcher->SetStringKey(btnSetting.Name);
}

void BuildingFocusButton::SetBuildingButtonInfo(int type, const TableManager::BuildingSetting& buildingSetting) {
    HOTFIX(SetBuildingButtonInfo, type, buildingSetting);
    // Type and building id must both match to skip the work. Resetting the button id does the same
    // in return: after button 3, a building and button 3 again, the ids differ and the text is set
    // once more.
    if (_buildingType == type && _buildingId == buildingSetting.BuildingID) return;
    _buildingButtonId = 0;
    _buildingType = type;
    _buildingId = buildingSetting.BuildingID;
    languageSwitcher->SetStringKey(buildingSetting.Name);
}

void BuildingFocusButton::OnClick() {
    HOTFIX(OnClick);
}
