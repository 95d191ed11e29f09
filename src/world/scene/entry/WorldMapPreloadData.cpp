/*
 * Checks and unloads the map's preloaded assets as one group, through the single list in ForAll.
 */
#include "world/scene/entry/WorldMapPreloadData.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(WorldMapPreloadData);

// A new reference must be added to this list, or IsWhole won't wait for it and Unload will leave
// it loaded. Self lets it serve const and changeable objects alike.
template <class Self, class Visit>
auto WorldMapPreloadData::ForAll(Self& self, Visit visit) {
    return visit(self.worldMapData, self.empireObject, self.staticObjectController, self.worldSceneCamera,
                 self.worldMapShipFactory, self.AircraftCarrier, self.BattleShip, self.Destroyer, self.Submarine,
                 self.Scout, self.Cargo, self.MarchCtrlTemplate, self.LineRenderTemplate, self.MeshRenderTemplate);
}

bool WorldMapPreloadData::IsWhole() const {
    HOTFIX(IsWhole);
    const auto isThere = [](const auto& reference) {
        // A reference without a path has nothing to load, so it doesn't hold up the rest.
        return reference->Path().empty() || (reference->IsLoaded() && reference->GetData());
    };
    return ForAll(*this, [isThere](const auto&... references) { return (isThere(references) && ...); });
}

void WorldMapPreloadData::Unload() {
    HOTFIX(Unload);
    ForAll(*this, [](auto&... references) { (references->Unload(), ...); });
}
