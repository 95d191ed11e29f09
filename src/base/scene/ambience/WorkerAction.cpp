/*
 * Plays up to two particle effects on request and skips whichever is not set.
 */
#include "base/scene/ambience/WorkerAction.h"

#include "engine/motion/ParticleSystem.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WorkerAction);

void WorkerAction::OnReachNode() {
    HOTFIX(OnReachNode);
    if (firespot) firespot->Play();
    if (laser) laser->Play();
}
