/*
 * Makes one row for each alliance, in the order given, and shows them together. The template of a
 * row depends on whether the player's power and headquarters level meet the demands of that
 * alliance.
 */
#include "alliance/screens/joining/GuildListContentFiller.h"

#include "alliance/model/GuildInfo.h"
#include "alliance/screens/joining/GuildListItem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GuildListContentFiller);

void GuildListContentFiller::SetData(const std::vector<std::shared_ptr<GuildInfo>>& guildList) {
    HOTFIX(SetData, guildList);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const port = GetSubsystem<BuildingSystem>();
    // A missing subsystem is replaced by power 0 or level -1, so eligibility can be asked in any
    // case.
    const std::int64_t power = player ? player->TotalPower().Value() : 0;
    const int level = port ? port->GetMaxBuildingLevel(ConstantDefine::HeadquarterId) : -1;
    // The callback holds its own shared pointer, so the alliance stays alive however late the row
    // is filled, even after guildList is gone.
    for (const auto& guild : guildList)
        _guildList.Add(guild->IsEligibility(power, level) ? *AvaliableItemTemplate : *UnAvaliableItemTemplate,
                       [guild](GuildListItem& row) { row.SetData(guild); });
    _guildList.Show();
}
