/*
 * Finds the four tower places of a city model and returns them as a list.
 */
#include "defences/screens/towers/PowerTowerPositionOnTemplate.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(PowerTowerPositionOnTemplate);

void PowerTowerPositionOnTemplate::OnCreated() {
    HOTFIX(OnCreated);
    for (const auto& [anchor, name] : {std::pair(&north, "N"), {&west, "W"}, {&east, "E"}, {&south, "S"}}) {
        // A place set by the template wins over a child of that name.
        if (*anchor) continue;
        const Engine::Transform* found = GetTransform().Find(name);
        if (!found) found = GetTransform().Find(std::string("LODModel/") + name);
        if (found) *anchor = &found->GetObject();
    }
}

const std::vector<Engine::Ref<Engine::SceneObject>>& PowerTowerPositionOnTemplate::Positions() {
    HOTFIX(Positions);
    // Built on the first call and then kept, so OnCreated must have run before.
    if (_positions.empty()) _positions = {north.Get(), west.Get(), east.Get(), south.Get()};
    return _positions;
}
