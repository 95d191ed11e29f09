/*
 * Builds the list of captains for the chosen tab and leads from a tapped cell to the next window.
 * OnShow takes the captain and medal groups from its data; after that a change of tab or a notice
 * about captains or medals runs RefreshContent, which rebuilds the lists and fills the cells from
 * them. Taps come back through callbacks, except for hiring, which arrives as an event and may add
 * a captain ahead of the server. The order of the cells matters beyond the display, because
 * ScrollToCaptain works out positions from it.
 */
#include "captains/screens/headquarters/HeadquarterUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "captains/Captain.h"
#include "captains/CaptainGroup.h"
#include "captains/CaptainInitData.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/Medal.h"
#include "captains/screens/captain/CaptainUI.h"
#include "captains/screens/headquarters/HeadquarterCaptainUI.h"
#include "captains/screens/medals/MedalLinkUI.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollRect.h"
#include "events/catalogue/CaptainEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "protocol/messages/Battles.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tutorial/screens/focus/FocusCaptainPlugin.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(HeadquarterUI);

namespace {

// Places count from 0, and -1 means the id is not listed. idOf reads the id of an entry, so that
// one search serves both setting rows and captains.
int PlaceOf(const auto& captains, int captainID, auto idOf) {
    const auto found = std::ranges::find(captains, captainID, idOf);
    return found == captains.end() ? -1 : int(found - captains.begin());
}

int IdOfSetting(const TableManager::CaptainSetting* setting) {
    return setting->CaptainID;
}

int IdOfCaptain(const std::shared_ptr<Captain>& captain) {
    return captain->ID;
}

}  // namespace

void HeadquarterUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener<AddCaptainNotifyEvent>(&HeadquarterUI::RefreshContent);
    RegisterListener<DeleteCaptainNotifyEvent>(&HeadquarterUI::RefreshContent);
    RegisterListener<MedalNotifyEvent>(&HeadquarterUI::RefreshContent);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&HeadquarterUI::RefreshContent);
    RegisterListener(&HeadquarterUI::OnRecvHireCaptainEvent);
}

void HeadquarterUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<HeadquarterInitData>(InitData());
    if (!data) return;
    // Both groups are kept as plain pointers and not owned, so they have to outlive their use
    // here.
    _captainGroup = data->CaptainGroupRef;
    _medalGroup = data->MedalGroupRef;
    ToggleView->onToggleChange = {this, &HeadquarterUI::SetLabelType};
    RefreshContent();
}

void HeadquarterUI::SetLabelType(int type) {
    HOTFIX(SetLabelType, type);
    // The new tab is stored before the refresh, which reads it. Choosing the same tab again
    // rebuilds nothing.
    if (std::exchange(_curType, LabelType(type)) != LabelType(type)) RefreshContent();
}

void HeadquarterUI::RefreshCaptainList() {
    HOTFIX(RefreshCaptainList);
    _hireList.clear();
    _captainList.clear();
    _lockList.clear();
    for (const auto& [id, captain] : _captainGroup->CaptainDict) _captainList.push_back(captain);
    for (const auto& row : TableManager::CaptainSettings::GetAll()) {
        if (_captainGroup->CaptainDict.contains(row.CaptainID)) continue;
        const auto medal = _medalGroup->GetMedal(row.CaptainID);
        const int count = medal ? medal->Count : 0;
        // The two lists may overlap, as each tab shows only one of them. If hiring took 30 medals,
        // a captain with 30 would be in both and one with 5 only in the second. With no medals he
        // is listed there only if his type is 0.
        if (count >= Captain::GetUpgradeMedalAmount(0)) _hireList.push_back(&row);
        if (count > 0 || row.Type == 0) _lockList.push_back(&row);
    }
    SortCaptainList();
}

void HeadquarterUI::SortCaptainList() {
    HOTFIX(SortCaptainList);
    // The minus signs put the highest quality first, then the highest level. Quality 3 at level 10
    // gives (-3, -10) and comes before quality 3 at level 8; the id settles ties, so equal
    // captains keep a fixed order.
    std::ranges::sort(_captainList, {}, [](const std::shared_ptr<Captain>& captain) {
        return std::tuple(-captain->Quality, -captain->Level, captain->ID);
    });
}

void HeadquarterUI::RefreshContent() {
    HOTFIX(RefreshContent);
    // Notices can come before OnShow has delivered the groups.
    if (!_captainGroup || !_medalGroup) return;
    RefreshCaptainList();
    const bool isOwnTab = _curType == LabelType::Captain;
    // Those for hire have to be added before the player's own, because ScrollToCaptain counts the
    // cells in this order.
    _cells.Add(*CaptainUI, isOwnTab ? _hireList : _lockList,
               [this](HeadquarterCaptainUI& cell, const auto* setting) { FillEmptyCell(cell, *setting); });
    if (isOwnTab)
        _cells.Add(*CaptainUI, _captainList,
                   [this](HeadquarterCaptainUI& cell, const auto& captain) { FillCell(cell, captain); });
    _cells.Show();
    allWonNotice->SetActive(!isOwnTab && _lockList.empty());
}

void HeadquarterUI::FillCell(HeadquarterCaptainUI& cell, const std::shared_ptr<Captain>& captain) {
    HOTFIX(FillCell, cell, captain);
    cell.Init(*TableManager::CaptainSettings::Get(captain->ID), captain, _medalGroup->GetMedal(captain->ID),
              HeadquarterCaptainUI::Type::Normal);
    // Has to follow Init, which clears this handler.
    cell.OnClickNormal = {this, &HeadquarterUI::OnClickCaptain};
    cell.GetObject().GetOrAdd<FocusCaptainPlugin>().SetCaptainId(captain->ID);
}

void HeadquarterUI::FillEmptyCell(HeadquarterCaptainUI& cell, const TableManager::CaptainSetting& setting) {
    HOTFIX(FillEmptyCell, cell, setting);
    using enum HeadquarterCaptainUI::Type;
    // Matters on the medal tab only; on the first tab the cells without a captain come from the
    // hire list.
    const auto lockedType = setting.Type < 1 ? Lock : Activity;
    cell.Init(setting, nullptr, _medalGroup->GetMedal(setting.CaptainID),
              _curType == LabelType::Captain ? Hire : lockedType);
    cell.OnClickEmpty = {this, &HeadquarterUI::OnShowMedalLink};
    cell.GetObject().GetOrAdd<FocusCaptainPlugin>().SetCaptainId(setting.CaptainID);
}

void HeadquarterUI::OnClickCaptain(const std::shared_ptr<Captain>& captain) {
    HOTFIX(OnClickCaptain, captain);
    OpenCaptain(PlaceOf(_captainList, captain->ID, &IdOfCaptain), false);
}

void HeadquarterUI::OpenCaptain(int index, bool isHired) {
    HOTFIX(OpenCaptain, index, isHired);
    using Data = ::CaptainUI::CaptainInitData;
    // The window gets its own copy of the list, so a later rebuild or sort here does not shift the
    // index it was given.
    const auto data = std::make_shared<Data>(index, _captainList);
    if (isHired) data->CurState = Data::State::Got;
    UIManager::Instance()->Show(UIName::CaptainUI, data);
}

void HeadquarterUI::OnShowMedalLink(const TableManager::CaptainSetting& captainSetting, int medalCount) {
    HOTFIX(OnShowMedalLink, captainSetting, medalCount);
    if (const auto* const medal = TableManager::ItemSettings::GetItemsByCaptainID(captainSetting.CaptainID))
        UIManager::Instance()->Show(UIName::MedalLinkUI, std::make_shared<MedalLinkUI::MedalLinkInitData>(
                                                             *medal, Captain::GetUpgradeMedalAmount(0), medalCount));
}

void HeadquarterUI::OnRecvHireCaptainEvent(const HireCaptainEvent& event) {
    HOTFIX(OnRecvHireCaptainEvent, event);
    // If the server's captain is listed already, he is used and no second entry is made. An entry
    // added here lasts until the next refresh rebuilds the list from the group.
    if (PlaceOf(_captainList, event.CaptainID, &IdOfCaptain) < 0) {
        // He stands in for the one whom the server has yet to send.
        _captainList.push_back(std::make_shared<Captain>(event.CaptainID, 1, 0, 1, 1, 0, 0, ECaptainOccupation::None));
        SortCaptainList();
    }
    // Looked up only now, because the sort may have moved him from the end.
    OpenCaptain(PlaceOf(_captainList, event.CaptainID, &IdOfCaptain), true);
}

bool HeadquarterUI::ScrollToCaptain(int captainID) {
    HOTFIX(ScrollToCaptain, captainID);
    // The index counts cells as they are shown. On the first tab the player's own follow those for
    // hire: with 3 for hire, the own captain at place 6 is cell 9, which in 4 columns lies in row
    // 2, counted from 0.
    int index = PlaceOf(_curType == LabelType::Medal ? _lockList : _hireList, captainID, &IdOfSetting);
    if (index < 0 && _curType == LabelType::Captain)
        if (const int own = PlaceOf(_captainList, captainID, &IdOfCaptain); own >= 0)
            index = int(_hireList.size()) + own;
    // An unlisted captain's -1 becomes 0 and so leads to the top row; a column count of 0 is
    // raised to 1 to avoid dividing by zero.
    const int row = std::max(index, 0) / std::max(GridLayout->ConstraintCount(), 1);
    const float beyond = GridLayout->Get<Engine::RectTransform>()->Height() - ScrollRect->GetRect().Height();
    const float way = float(row) * (GridLayout->CellSize().y + GridLayout->Spacing().y);
    // Position 1 is the top and 0 the bottom. With 840 of the content beyond the view and rows 210
    // apart, row 2 lies 420 down and gives 0.5. Rows further down than the list can scroll stop at
    // 0, and content that fits stays at 1, which also avoids dividing by zero.
    ScrollRect->SetNormalizedPosition(Engine::Axis::Vertical, beyond > 0 ? 1 - std::min(way / beyond, 1.0f) : 1);
    return index >= 0;
}
