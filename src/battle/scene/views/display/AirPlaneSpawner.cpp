/*
 * Collects the bodies, smokes and fires of the planes as they are created, and switches each group
 * on or off for all planes at once. A plane created after a switch keeps its own state until the
 * next call.
 */
#include "battle/scene/views/display/AirPlaneSpawner.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(AirPlaneSpawner);

/// A plane may lack any of the parts.
void AirPlaneSpawner::ProcessAfterCreateObject(Engine::Transform& created, Engine::Transform& spawner) {
    HOTFIX(ProcessAfterCreateObject, created, spawner);
    const auto add = [&](Parts& parts, std::string_view path) {
        if (Engine::Transform* const part = created.Find(path)) parts.emplace_back(part->GetObject());
    };
    add(_models, "LODModel");
    // Builds paths such as "AircraftSmoke_1/Smoke", so a complete plane adds one model, two smokes
    // and two fires.
    for (const std::string wing : {"AircraftSmoke_1/", "AircraftSmoke_2/"}) {
        add(_smokes, wing + "Smoke");
        add(_fires, wing + "Fire");
    }
}

void AirPlaneSpawner::Show(const Parts& parts, bool show) {
    for (const auto& part : parts)
        if (part) part->SetActive(show);
}

void AirPlaneSpawner::ChangeMeshShowState(bool show) {
    HOTFIX(ChangeMeshShowState, show);
    Show(_models, show);
}

void AirPlaneSpawner::ChangeSmokeShowState(bool show) {
    HOTFIX(ChangeSmokeShowState, show);
    Show(_smokes, show);
}

void AirPlaneSpawner::ChangeFireShowState(bool show) {
    HOTFIX(ChangeFireShowState, show);
    Show(_fires, show);
}
