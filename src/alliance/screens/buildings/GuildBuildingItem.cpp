/*
 * Fills one entry of a building list from a settings row and, where the alliance has one, the
 * building that stands. SetWorldBuildingSetting must run before the click handlers are of use,
 * since it stores the setting and level they read and hands the building to the base class. The
 * base draws state, hit points and time; ShowBuilt then decides which of these stay visible.
 */
#include "alliance/screens/buildings/GuildBuildingItem.h"

#include "alliance/buildings/GuildBuildingInfo.h"
#include "alliance/screens/buildings/GuildBuildingDetailUI.h"
#include "alliance/screens/buildings/GuildBuildingUI.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/text/LocationTextUI.h"
#include "ui/time/TimeText.h"
#include "world/map/GuildBuildingTileInfo.h"

ENGINE_COMPONENT(GuildBuildingItem);

void GuildBuildingItem::SetWorldBuildingSetting(const TableManager::WorldBuildingSetting& buildingSetting,
                                                const std::shared_ptr<GuildBuildingInfo>& buildingInfo) {
    HOTFIX(SetWorldBuildingSetting, buildingSetting, buildingInfo);
    _buildingSetting = &buildingSetting;
    // A standing building brings the settings of its own level; without one, level 1 is used for
    // the icon and the detail view.
    _buildingLevelSetting =
        buildingInfo ? buildingInfo->LevelSetting
                     : TableManager::WorldBuildingLevelSettings::GetByIdAndLevel(buildingSetting.WorldBuildingID, 1);
    notBuiltRoot->SetActive(!buildingInfo);
    builtRoot->SetActive(buildingInfo != nullptr);
    ShowBuilding(buildingInfo);
    // Has to follow ShowBuilding: ShowBuilt reads Building() without a null test and overrides the
    // icon visibility that ShowBuilding has just set.
    if (buildingInfo) ShowBuilt();
    buildingName->SetStringKey(buildingSetting.Name);
    if (const auto& icons = worldBuildingIconCollection.Get(); icons && _buildingLevelSetting)
        buildingIcon->SetSprite(icons->GetSprite(_buildingLevelSetting->IconResource));
}

void GuildBuildingItem::ShowBuilt() {
    HOTFIX(ShowBuilt);
    const GuildBuildingState state = Building()->State;
    positionText->Init(Building()->Position, Building()->Setting->Area);
    positionText->GetObject().SetActive(state != GuildBuildingState::Broken);
    gotoButton->SetActive(state != GuildBuildingState::Broken);
    const bool isWonder = EWorldBuildingType(_buildingSetting->Type) == EWorldBuildingType::eWONDER;
    const bool isProtected = state == GuildBuildingState::Protected;
    // A wonder keeps its state icon even when Idle; other buildings hide it then.
    stateIcon->GetObject().SetActive(isWonder || state != GuildBuildingState::Idle);
    // A Protected wonder hides its time and shows buildingState instead. An Idle wonder still
    // shows a time, while any other Idle building does not.
    restTimeText->GetObject().SetActive(isWonder ? !isProtected : state != GuildBuildingState::Idle);
    if (buildingState) buildingState->SetActive(isWonder && isProtected);
}

void GuildBuildingItem::OnGoToClick() {
    HOTFIX(OnGoToClick);
    if (Building()) GuildBuildingUI::LeaveFor(Building()->Position, _buildingSetting->Size);
}

void GuildBuildingItem::OnIconClick() {
    HOTFIX(OnIconClick);
    if (_buildingLevelSetting) detailUI->Show(*_buildingSetting, *_buildingLevelSetting);
}
