/*
 * Fills one list entry with a base: its distance, its holder, and the icon and name of what stands
 * on it. SetSapceInfo is the way in and has to come first, since the display methods read
 * _spaceInfo without a test. ShowOwner then chooses between two roots, and only for a building of
 * the player's own alliance does ShowOwnBuilding fetch the record that the base class keeps. The
 * icon click depends on that record, while the way to the map needs only the base.
 */
#include "alliance/screens/buildings/SpaceItem.h"

#include "alliance/buildings/GuildBuildingSpaceInfo.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/buildings/GuildBuildingDetailUI.h"
#include "alliance/screens/buildings/GuildBuildingUI.h"
#include "alliance/screens/buildings/SpaceListPanel.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/time/TimeText.h"
#include "views/tiles/DistanceFromPort.h"

ENGINE_COMPONENT(SpaceItem);

void SpaceItem::SetSapceInfo(const std::shared_ptr<GuildBuildingSpaceInfo>& spaceInfo) {
    HOTFIX(SetSapceInfo, spaceInfo);
    _spaceInfo = spaceInfo;
    // Drops the building of the base shown before; otherwise a base without an own building could
    // still open the former one's details in OnIconClick.
    ShowBuilding(nullptr);
    ShowDistance();
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (guilds && guilds->GuildInfo()) ShowOwner(guilds->GuildInfo()->GuildId);
}

void SpaceItem::ShowDistance() {
    HOTFIX(ShowDistance);
    distanceText->SetText(DistanceFromPort(_spaceInfo->Position(), _spaceInfo->SpaceSetting()->Size));
}

void SpaceItem::ShowOwner(int ownGuildId) {
    HOTFIX(ShowOwner, ownGuildId);
    // A guild id below 1 means that nobody holds the base. For a player of alliance 7, id 7 is
    // own, 9 is others' and 0 is neither.
    const bool isOwn = _spaceInfo->GuildId() == ownGuildId, isOthers = !isOwn && _spaceInfo->GuildId() >= 1;
    // An id whose setting is not found does not count as built, so BuildingName can rely on the
    // setting.
    const bool isBuilt = _spaceInfo->BuildingId() > 0 && _spaceInfo->BuildingSetting();
    const bool showsBuilding = isOwn && isBuilt;
    notBuiltRoot->SetActive(!showsBuilding);
    builtRoot->SetActive(showsBuilding);
    ShowIcon(isBuilt && (isOwn || isOthers) ? _spaceInfo->BuildingLevelSetting() : _spaceInfo->SpaceLevelSetting());
    if (showsBuilding) return ShowOwnBuilding();
    if (isOthers) {
        spaceListPanel->ShowState(*stateText, SpaceListPanel::Holder::Others);
        return buildingName->SetText(isBuilt ? BuildingName() : "");
    }
    // The alliance's own base whose building has an id but no setting: it is not empty, so the
    // name is blanked instead of calling the base free.
    if (isOwn && _spaceInfo->BuildingId() > 0) return buildingName->SetText("");
    spaceListPanel->ShowState(*stateText, SpaceListPanel::Holder::Nobody);
    buildingName->SetStringKey(spaceListPanel->emptySpace.Get());
}

void SpaceItem::ShowOwnBuilding() {
    HOTFIX(ShowOwnBuilding);
    buildingName->SetText(BuildingName());
    ShowBuilding(NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(_spaceInfo->AreaObjectId()));
    builtRoot->SetActive(Building() != nullptr);  // it may not have been reported yet
}

std::string SpaceItem::BuildingName() const {
    HOTFIX(BuildingName);
    return ORVUtility::NameWithGuildName(
        _spaceInfo->GuildName(), Localization::LocalizationManager::GetTextValue(_spaceInfo->BuildingSetting()->Name));
}

void SpaceItem::ShowIcon(const TableManager::WorldBuildingLevelSetting* levelSetting) {
    HOTFIX(ShowIcon, levelSetting);
    if (const auto& icons = worldBuildingIconCollection.Get(); icons && levelSetting)
        buildingIcon->SetSprite(icons->GetSprite(levelSetting->IconResource));
}

void SpaceItem::OnGotoClick() {
    HOTFIX(OnGotoClick);
    if (_spaceInfo) GuildBuildingUI::LeaveFor(_spaceInfo->Position(), _spaceInfo->SpaceSetting()->Size);
}

void SpaceItem::OnIconClick() {
    HOTFIX(OnIconClick);
    if (Building() && Building()->LevelSetting) detailUI->Show(*Building()->Setting, *Building()->LevelSetting);
}
