/*
 * Shows the tower on one selected place of the wall beside the list of tower types, and turns a
 * click on a type into a choice or an offer of research. The public fields are the input:
 * RefreshContent only reads towerIds and TowerTypeToMaxLVSetting, so they have to be filled before
 * InitView or RefreshContent is called. OnSelectType hands an unlocked type, with the selected
 * place, to the onSelectType callback and changes nothing here itself.
 */
#include "defences/screens/wall/TowerSelectView.h"

#include "app/CommonNames.h"
#include "defences/wall/ETowerType.h"
#include "engine/script/Hotfix.h"
#include "research/tech/TechInitData.h"
#include "tables/base/TowerSettings.h"
#include "tables/growth/TechSettings.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(TowerSelectView);

namespace {

// Null for a type that no research in this list unlocks, or whose research is not in the table;
// OnSelectType then does nothing.
const TableManager::TechSetting* ResearchFor(int towerType) {
    static constexpr std::pair<ETowerType, int> researches[] = {{ETowerType::CannonToDS, 100203},
                                                                {ETowerType::LaserToBT, 100202},
                                                                {ETowerType::RocketToSub, 100204},
                                                                {ETowerType::MissileToAR, 100205}};
    for (const auto& [type, research] : researches)
        if (int(type) == towerType) return TableManager::TechSettings::Get(research);
    return nullptr;
}

void OfferResearch(const TableManager::TechSetting& research) {
    auto request = Utility::MessageBoxRequest::CreateDefault();
    request.TitleText = "{Message_100093}";
    request.ContentText = "{Message_100094}";
    request.PositiveText = "{UI_Storage_ItemInfo_go_1}";
    // Keeps a reference to the table row and no copy, so the row has to outlive the message box.
    const auto open = [&research](const Utility::MessageBoxRequest&) {
        UIManager::Instance()->Show(UIName::TechUpgradeUI, std::make_shared<TechUpgradeInitData>(&research, true));
    };
    request.SetOnPositiveClick(Utility::MessageBoxRequest::Callback::Unowned(open));
    Utility::MessageBoxManager::Instance()->Show(request);
}

}  // namespace

void TowerSelectView::InitView(int place) {
    HOTFIX(InitView, place);
    _nowSelectIdx = place;
    RefreshContent();
}

void TowerSelectView::ResetContent() {
    HOTFIX(ResetContent);
    _nowSelectIdx = UNSELECT_IDX;
    // Only the mark of the selected place is switched; icons, locks and texts stay as they were
    // last drawn.
    selectSwitch->Switch(UNSELECT_IDX);
}

void TowerSelectView::RefreshContent() {
    HOTFIX(RefreshContent);
    const auto highestOf = [this](std::size_t index) {
        // Types count from 1 and the lists from 0: index 2 looks up type 3.
        const auto found = TowerTypeToMaxLVSetting.find(int(index) + 1);
        return found == TowerTypeToMaxLVSetting.end() ? nullptr : found->second;
    };
    for (std::size_t index = 0; index < iconSwitch.Size(); ++index) {
        const auto* const highest = highestOf(index);
        // A locked type has no row and shows its icon of level 1.
        iconSwitch[index]->Switch(highest ? highest->Level : 1);
    }
    for (std::size_t index = 0; index < lockSwitchs.Size(); ++index)
        lockSwitchs[index]->Switch(int(highestOf(index) ? ETowerTypeLock::UnLock : ETowerTypeLock::Lock));

    selectSwitch->Switch(_nowSelectIdx);
    // Has to come before the lookup below, which subtracts 1 from the place and would turn 0 into
    // a huge index.
    if (_nowSelectIdx == UNSELECT_IDX) return;
    // Place 3 reads towerIds[2]. A place above 4 makes at() throw.
    const auto* const tower = TableManager::TowerSettings::Get(towerIds.at(std::size_t(_nowSelectIdx - 1)));
    typeSwitch->Switch(tower ? tower->Type : 0);
    towerNameDisplay.Raise(tower ? tower->Name : "");
    towerLevelDisplay.Raise(tower ? std::to_string(tower->Level) : "");
}

void TowerSelectView::OnSelectType(int type) {
    HOTFIX(OnSelectType, type);
    if (TowerTypeToMaxLVSetting.contains(type)) return onSelectType(_nowSelectIdx, type);
    if (const auto* const research = ResearchFor(type)) OfferResearch(*research);
}
