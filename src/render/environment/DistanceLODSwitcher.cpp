/*
 * Measures how far the main camera is from a point fixed at the start, and switches the renderers
 * of levels whose range was entered or left. OnStart hides everything and checks once; OnFrame
 * repeats the check by interval. Show updates prevAppear together with the renderers, since DoLOD
 * trusts it to tell what is visible.
 */
#include "render/environment/DistanceLODSwitcher.h"

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "engine/view/MeshRenderer.h"

using CommonUtility::Debug;

ENGINE_COMPONENT(DistanceLODSwitcher);

bool& DistanceLODSwitcher::isUpdateImmediately() {
    struct Haste {
        bool isOn = false;
    };
    return Engine::Service<Haste>().isOn;
}

void DistanceLODSwitcher::OnStart() {
    HOTFIX(OnStart);
    setUpOk = bool(ReferenceTransform);
    if (setUpOk)
        worldPos = ReferenceTransform->Position();
    else
        Debug::LogWarning("DistanceLODSwitcher:" + GetObject().Name() + "沒有給Transform設定");
    // Hides regardless of prevAppear, so that flags and renderers agree before the first check.
    for (auto& level : LODlevels) Show(*level, false);
    DoLOD();
}

void DistanceLODSwitcher::OnFrame() {
    HOTFIX(OnFrame);
    if (!setUpOk) return;
    currentTime += GetRuntime().Time().delta;
    if (currentTime < checkRate && !isUpdateImmediately()) return;
    // Time beyond the interval is dropped, so a long frame causes one check, not several.
    currentTime = 0;
    DoLOD();
}

void DistanceLODSwitcher::DoLOD() {
    HOTFIX(DoLOD);
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (!camera) return;
    currentDistance = Distance(worldPos, camera->GetTransform().Position());
    // Hiding comes first, since levels may share renderers.
    for (const bool appear : {false, true})
        for (auto& level : LODlevels) {
            // The multiplier scales both bounds: 10 to 50 with a multiplier of 2 shows the level
            // from 20 to just under 100.
            const bool isInRange =
                currentDistance >= level->LODin * LODmultiplier && currentDistance < level->LODout * LODmultiplier;
            if (isInRange == appear && level->prevAppear != appear) Show(*level, appear);
        }
}

void DistanceLODSwitcher::Show(LODLevel& level, bool appear) {
    HOTFIX(Show, level, appear);
    level.prevAppear = appear;
    for (Engine::MeshRenderer* const renderer : level.LODObjects) {
        if (!renderer) continue;
        renderer->SetEnabled(appear);
        if (appear && debug) Debug::Log("LOD - " + renderer->GetObject().Name() + " appears");
    }
}
