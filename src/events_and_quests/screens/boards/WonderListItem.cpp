/*
 * Fills the row of one wonder: name and icon come from the tables, the owner from ActivitySystem.
 * SetData has to come first, because Refresh and the look-up button work from the setting it keeps
 * and do without their task while there is none. Refresh can then run again whenever the activity
 * data has changed.
 */
#include "events_and_quests/screens/boards/WonderListItem.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(WonderListItem);

void WonderListItem::OnCreated() {
    HOTFIX(OnCreated);
    ConstructingAlert->SetActive(false);
    NotCompleteAlert->SetActive(false);
}

void WonderListItem::SetData(const TableManager::WorldBuildingSetting& wonder) {
    HOTFIX(SetData, wonder);
    // Kept as a pointer and not as a copy, so the setting must live as long as this item uses it.
    _wonderBuildingSetting = &wonder;
    WonderName->SetStringKey(wonder.Name);
    // The icon is the one of level 1. When the tables lack that level, the image stays as it was.
    if (const auto* const level = TableManager::WorldBuildingLevelSettings::GetByIdAndLevel(wonder.WorldBuildingID, 1))
        ImageLoader::LoadByIconResourceId(level->IconResource, WonderIcon);
}

void WonderListItem::SetDisable() {
    HOTFIX(SetDisable);
    LookUpButton->SetInteractable(false);
    WonderName->SetStringKey("Acitity_WorldWonders_Close");
    Debug::LogWarning("WorldBuildingSetting is null");
}

void WonderListItem::Refresh() {
    HOTFIX(Refresh);
    if (!_wonderBuildingSetting) return;
    const int id = _wonderBuildingSetting->WorldBuildingID;
    const auto& activities = NeedSubsystem<ActivitySystem>();
    const auto owner = activities.GetWonderInfo(id);
    // Without an owner the name and flag keep their old values, and GuildInfo is switched off
    // below.
    if (owner) {
        GuildName->SetText(ORVUtility::NameWithColoringGuildName(owner->shortName, owner->name));
        GuildFlag->SetFlagData(owner->guildFlag);
    }
    GrayMask->SetActive(!owner);
    NotCompleteAlert->SetActive(!owner);
    GuildInfo->SetActive(owner != nullptr);
    ConstructingAlert->SetActive(activities.IsConstructingWonder(id));
}

void WonderListItem::OnClickLookUp() {
    HOTFIX(OnClickLookUp);
    if (!_wonderBuildingSetting) return Debug::LogError("WorldBuildingSetting is null!");
    UIManager::Instance()->Show(UIName::ActivityWonderRankingUI,
                                Engine::MakeData(_wonderBuildingSetting->WorldBuildingID));
}
