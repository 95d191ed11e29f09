/*
 * Looks up a building state's icon from front to back and returns a pointer into the asset's own
 * list, so the result must not outlive the asset.
 */
#include "alliance/screens/buildings/GuildBuildingStateIconCollection.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(GuildBuildingStateIconCollection);

const GuildBuildingStateIconCollection::StateIcon* GuildBuildingStateIconCollection::GetStateIcon(
    GuildBuildingState state) const {
    HOTFIX(GetStateIcon, state);
    for (const auto& icon : icons)
        if (icon->state == state) return &icon.Get();
    return nullptr;
}
