/*
 * Gives every active quality component under a part the same Common level; the level passed in is
 * not read.
 */
#include "ships/scene/models/AvatarQualityController.h"

#include "engine/object/SceneObject.h"
#include "services/settings/AvatarQualityBase.h"
#include "tables/ships/ShipTypes.h"

void AvatarQualityController::ChangePartQuality(const Engine::SceneObject& part, ItemQualityLevel) {
    for (AvatarQualityBase* look : part.GetAllInChildren<AvatarQualityBase>())
        look->SetQuality(ItemQualityLevel::Common);
}
