/*
 * Sorts the parts of each newly spawned ship into lists by kind, so that one call can later switch
 * a whole kind on or off. The lists are filled only while ships are created and hold Refs, which
 * are tested at each use because a ship may be gone by then. Meshes and minds are reached through
 * components on the ship, the effects by setting their objects active.
 */
#include "tools/prototypes/scenes/ships/ShipsSpawner.h"

#include "core/state/StateMachine.h"
#include "engine/template/Operations.h"
#include "tools/prototypes/scenes/ships/AvatarTester.h"

ENGINE_COMPONENT(ShipsSpawner);
ENGINE_OPERATION(ShipsSpawner, ChangeMeshState);
ENGINE_OPERATION(ShipsSpawner, ChangeDyingEffectState);
ENGINE_OPERATION(ShipsSpawner, ChangeSprayEffectState);
ENGINE_OPERATION(ShipsSpawner, ChangeFoamEffectState);
ENGINE_OPERATION(ShipsSpawner, ChangeWaterTailEffectState);
ENGINE_OPERATION(ShipsSpawner, ChangeWaterLocalEffectState);
ENGINE_OPERATION(ShipsSpawner, ChangeAIState);

void ShipsSpawner::ProcessAfterCreateObject(Engine::Transform& created, Engine::Transform&) {
    Engine::SceneObject& ship = created.GetObject();
    _meshObjects.emplace_back(ship);
    // Leaves before the wakes are looked up, so a ship with "Submarine" in its name, or any ship
    // when no dying effect is set, is listed for its mesh alone.
    if (!_dyingEffect.Get() || ship.Name().find("Submarine") != std::string::npos) return;
    _dyingEffects.emplace_back(_dyingEffect.Get()->Instantiate(&ship));
    // Looks below the ship's first child only. The dying effect has just been added to the same
    // ship, so the order of the children matters here.
    const Engine::Transform* const wakes = created.Child(0)->Find("Fx_ShipWakes");
    if (!wakes) return;
    const auto add = [wakes](const char* name, Objects& effects) {
        // A wake without one of these parts is simply skipped, so the lists can differ in length
        // and an index in one says nothing about another.
        if (const Engine::Transform* const effect = wakes->Find(name)) effects.emplace_back(effect->GetObject());
    };
    add("Spray", _sprayEffects);
    add("Foam", _foamEffects);
    add("WaterTail_01", _waterTailEffects);
    add("WaterLocale", _waterLocalEffects);
}

void ShipsSpawner::Show(const Objects& objects, bool show) {
    for (const auto& object : objects)
        if (object) object->SetActive(show);
}

void ShipsSpawner::ChangeMeshState(bool show) {
    // Goes through the AvatarTester instead of switching the ship's object off, which would take
    // its effects and its mind along.
    for (const auto& ship : _meshObjects)
        if (auto* const tester = ship ? ship->Get<AvatarTester>() : nullptr) tester->ChangeAllMeshShowState(show);
}

void ShipsSpawner::ChangeDyingEffectState(bool show) {
    Show(_dyingEffects, show);
}

void ShipsSpawner::ChangeSprayEffectState(bool show) {
    Show(_sprayEffects, show);
}

void ShipsSpawner::ChangeFoamEffectState(bool show) {
    Show(_foamEffects, show);
}

void ShipsSpawner::ChangeWaterTailEffectState(bool show) {
    Show(_waterTailEffects, show);
}

void ShipsSpawner::ChangeWaterLocalEffectState(bool show) {
    Show(_waterLocalEffects, show);
}

void ShipsSpawner::ChangeAIState(bool enable) {
    for (const auto& effect : _dyingEffects) {
        // The effect was instantiated directly below the ship, so its parent is the ship that
        // carries the StateProcessor. Moving the effect deeper would break this way to the mind.
        const Engine::Transform* const ship = effect ? effect->GetTransform().Parent() : nullptr;
        if (auto* const mind = ship ? ship->Get<StateMachine::StateProcessor>() : nullptr)
            mind->ChangeUpdateAIState(enable);
    }
}
