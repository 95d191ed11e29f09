/*
 * Lists the alliance's wonders and leads to building another one. Refresh opens or closes the
 * build button by the event, the player's rights and the number built. OnBuildClick tests anew on
 * a click, as things may have changed since, and tells the player the first reason that stands in
 * the way.
 */
#include "alliance/screens/buildings/SpecialTab.h"

#include "alliance/buildings/EWorldBuildingID.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"

ENGINE_COMPONENT(SpecialTab);

bool SpecialTab::IsArrivalLimit() const {
    HOTFIX(IsArrivalLimit);
    return BuiltCount() >= KindCount();
}

void SpecialTab::Refresh() {
    HOTFIX(Refresh);
    if (!GetObject().IsActive()) return;
    buildButton->SetInteractable(NeedSubsystem<ActivitySystem>().IsDuringWonderActivity() &&
                                 NeedSubsystem<GuildSystem>().CheckPermission(EGuildAuthority::eGA_GuildBuilding) &&
                                 !IsArrivalLimit());
    RefreshList();
}

void SpecialTab::OnBuildClick() {
    HOTFIX(OnBuildClick);
    // Without an alliance the whole window has no subject, so it is closed before the hint is
    // shown.
    if (!NeedSubsystem<GuildSystem>().IsJoinGuild()) {
        UIManager::Instance()->DestroyUI(UIName::GuildBuildingUI);
        return HintManager::PushHintMessage("UI_Guild_Audit_2");
    }
    const auto close = [this](const char* reason) {
        // Keeps the button closed until a Refresh finds that it may open again.
        buildButton->SetInteractable(false);
        HintManager::PushHintMessage(reason);
    };
    if (!NeedSubsystem<ActivitySystem>().IsDuringWonderActivity()) return close("UI_Event_Finish2");
    if (!NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(int(eALLIANCE_FORT)))
        return close("UI_GuildBuilding_Need");
    if (IsArrivalLimit()) return HintManager::PushHintMessage("{GuildBuilding_Hinet_BuildingMax}");
    WorldSceneUtility::ShowBuildingList(EWorldBuildingType::eWONDER, {}, false);
}
