/*
 * Fills the port with building spaces when the component is created. A table row whose slot is in
 * the plan gets a copy of the space template there, and the copy is listed in the controller's
 * buildingPositionInfos.
 */
#include "base/scene/buildings/BuildingSpaceLayout.h"

#include "app/CommonNames.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/BuildingSpaceController.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tutorial/hooks/NewbieBehaviour.h"

ENGINE_COMPONENT(BuildingSpaceLayout);

void BuildingSpaceLayout::OnCreated() {
    auto& controller = *Get<BuildingSpaceController>();
    for (const auto& row : TableManager::BuildingCitySettings::GetAll()) {
        // The slot's name is derived from the row: SpaceID 7 looks for "Slot_space7". A row
        // without its slot is logged and skipped, and the rows after it are still made.
        const Engine::Transform* const slot = plan->Find(Core::Format("Slot_space{0}", row.SpaceID));
        if (!slot) {
            Debug::LogErrorFormat("The plan of the port has no place for space {0}", row.SpaceID);
            continue;
        }
        auto& made = *space.Get()->Instantiate(&slot->GetObject()).Get<BuildingSpace>();
        made._spaceId = row.SpaceID;
        made._areaNumber = row.AreaNumber;
        made.buildingSpaceController = &controller;
        controller.buildingPositionInfos.Add()->_building = &made;
        if (auto* const hook = made.Get<NewbieBehaviour>()) hook->SetPluginName(Core::Format("Space_{0}", row.SpaceID));
    }
}
