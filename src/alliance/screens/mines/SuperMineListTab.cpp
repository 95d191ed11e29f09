/*
 * Requests the rich fields whenever the tab is enabled and draws them twice: from what the request
 * holds at once, and again after the wait. Refresh stops the earlier routine before it starts
 * another. Both draws go through DoUpdate, which filters, sorts and counts the records and hands
 * them to the cells.
 */
#include "alliance/screens/mines/SuperMineListTab.h"

#include <algorithm>
#include <tuple>

#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/buildings/FoldingGroups.h"
#include "alliance/screens/mines/SuperMineListRow.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "tables/world/ResourceTileSettings.h"
#include "ui/numbers/AmountText.h"

ENGINE_COMPONENT(SuperMineListTab);

using Mine = SuperMineInfoList::ResourceTileInfoWrap;

void SuperMineListTab::OnEnabled() {
    HOTFIX(OnEnabled);
    Refresh();
}

void SuperMineListTab::Refresh() {
    HOTFIX(Refresh);
    _refreshing.Stop();
    _refreshing = StartRoutine(RefreshAysnc());
}

Engine::Routine SuperMineListTab::RefreshAysnc() {
    HOTFIX_ROUTINE(RefreshAysnc);
    const auto request = NeedSubsystem<GuildBuildingSystem>().RequestSuperMineInfoList();
    // Without a request the rows stay as they are.
    if (!request) co_return;
    DoUpdate(*request->Info());
    co_await request;
    DoUpdate(*request->Info());
}

void SuperMineListTab::DoUpdate(const SuperMineInfoList& infoList) {
    HOTFIX(DoUpdate, infoList);
    _infoList = infoList.List();
    // Must come before the sort and the cells, as both dereference the setting.
    std::erase_if(_infoList, [](const Mine& mine) { return !mine.mineInfo.Setting(); });
    const auto* const own = NeedSubsystem<GuildSystem>().GuildInfo();
    const int ownId = own ? own->GuildId : 0;
    // False sorts before true: usable fields precede restoring ones, then own or unheld ones
    // precede those of others, then type and the smaller number of miners decide. Ties keep the
    // order of the answer.
    std::ranges::stable_sort(_infoList, {}, [ownId](const Mine& mine) {
        const ResourceTileInfo& info = mine.mineInfo;
        return std::tuple(info.IsRestoring(), info.GuildId != ownId && info.GuildId != 0, info.Setting()->Type,
                          info.Miners.size());
    });
    recoverAmount->SetAmount(
        std::int64_t(std::ranges::count_if(_infoList, [](const Mine& mine) { return mine.mineInfo.IsRestoring(); })));
    // Restoring fields are included: 5 fields of which 2 restore give 5 here and 2 above.
    occupyAmount->SetAmount(std::int64_t(_infoList.size()));
    NothingObj->SetActive(_infoList.empty());
    AddCells(_rows, *rowTemplate, _infoList,
             [](SuperMineListItem& item, const Mine& mine) { item.SetSuperMineInfo(mine.position, mine.mineInfo); });
    _rows.Update();
}
