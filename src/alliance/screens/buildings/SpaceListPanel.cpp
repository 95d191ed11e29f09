/*
 * Sorts the known bases into foldable groups, one for each configured size, and lays them out as
 * rows under titles. Refresh does both steps, FindSpaces and then RefreshList, when the panel is
 * enabled or the bases change. A click on a title flips the group's flag and runs only
 * RefreshList, as the groups keep their bases in between.
 */
#include "alliance/screens/buildings/SpaceListPanel.h"

#include <algorithm>
#include <tuple>

#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/buildings/GuildBuildingSpaceInfo.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/buildings/FoldingGroups.h"
#include "alliance/screens/buildings/SpaceItemRow.h"
#include "alliance/screens/buildings/SpaceTitleItem.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"

ENGINE_COMPONENT(SpaceListPanel);

void SpaceListPanel::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener<GuildBuildingSpaceInfoChangeEvent>(&SpaceListPanel::Refresh);
}

void SpaceListPanel::OnEnabled() {
    HOTFIX(OnEnabled);
    Refresh();
}

void SpaceListPanel::Refresh() {
    HOTFIX(Refresh);
    // A hidden panel skips the work; OnEnabled makes up for it when the panel is shown again.
    if (!GetObject().IsActive()) return;
    FindSpaces();
    RefreshList();
}

void SpaceListPanel::FindSpaces() {
    HOTFIX(FindSpaces);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const int ownGuildId = guilds && guilds->GuildInfo() ? guilds->GuildInfo()->GuildId : 0;
    for (auto& data : spaceDatas) {
        data->spaces.clear();
        for (const auto& space : NeedSubsystem<GuildBuildingSystem>().SpaceInfos())
            if (space->SpaceSetting() && space->SpaceSetting()->Size == data->size) data->spaces.push_back(space);
        // False sorts before true, so bases without a building come first, and within each half
        // the alliance's own. For own id 7, a base of 7 with a building has (true, false), an
        // empty one of 9 (false, true) and an empty one of 7 (false, false): the order is the
        // last, the second, the first. Equal keys keep the system's order.
        std::ranges::stable_sort(data->spaces, {}, [ownGuildId](const auto& space) {
            return std::tuple(space->BuildingId() > 0, space->GuildId() != ownGuildId);
        });
    }
}

void SpaceListPanel::RefreshList() {
    HOTFIX(RefreshList);
    for (const auto& data : spaceDatas)
        AddFoldingGroup(
            _rows, *spaceTitleItemTemplate,
            [size = data->size.Get(), key = data->titleTxt.Get(), isShown = data->isShown](SpaceTitleItem& title) {
                title.SetTitleSetting(size, key, isShown);
            },
            *spaceItemRowTemplate, data->isShown, data->spaces,
            [](SpaceItem& item, const auto& space) { item.SetSapceInfo(space); });
    _rows.Update();
}

void SpaceListPanel::OnSwitchClick(int size) {
    HOTFIX(OnSwitchClick, size);
    for (auto& data : spaceDatas)
        if (data->size == size) data->isShown = !data->isShown;
    RefreshList();
}

void SpaceListPanel::ShowState(LanguageSwitcher& text, Holder holder) const {
    HOTFIX(ShowState, text, holder);
    const bool isOthers = holder == Holder::Others;
    text.SetStringKey(isOthers ? hasOthersBuilding.Get() : noBuilding.Get());
    if (text.Graphic()) text.Graphic()->SetColor(isOthers ? otherColor : ourColor);
}
