/*
 * Fills one entry of the tower list with its number, its place and, through the base's
 * ShowBuilding, its state. OnGotoClick later reads the building back from the base.
 */
#include "alliance/screens/buildings/AllianceTowerItem.h"

#include "alliance/buildings/GuildBuildingInfo.h"
#include "alliance/screens/buildings/GuildBuildingUI.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "engine/ui/Text.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/text/LocationTextUI.h"

ENGINE_COMPONENT(AllianceTowerItem);
ENGINE_OPERATION(AllianceTowerItem, OnGotoClick);

void AllianceTowerItem::SetTowerInfo(int index, const std::shared_ptr<GuildBuildingInfo>& buildingInfo) {
    // The index counts from 0, so index 0 reads 001 and index 11 reads 012.
    indexText->SetText(Core::Format("{0:000}", index + 1));
    positionText->Init(buildingInfo->Position, buildingInfo->Setting->Area);
    ShowBuilding(buildingInfo);
}

void AllianceTowerItem::OnGotoClick() {
    if (Building()) GuildBuildingUI::LeaveFor(Building()->Position, 1);
}
