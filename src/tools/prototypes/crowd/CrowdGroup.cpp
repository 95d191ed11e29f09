/*
 * Builds the navigation mesh, puts agents on the slots and then drives both frame by frame. The
 * mesh has to exist before the agents, which join its scene when they start. In each frame a click
 * first gives new destinations, then the navigation system takes its step, and last the agents
 * take over their new places.
 */
#include "tools/prototypes/crowd/CrowdGroup.h"

#include <algorithm>

#include "battle/navigation/NAVMeshSystem.h"
#include "core/log/Debug.h"
#include "engine/assets/TextAsset.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "render/devtools/DebugMeshDrawer.h"
#include "resources/loading/LoadManager.h"
#include "tools/prototypes/PointedGround.h"
#include "tools/prototypes/crowd/RecastCrowdAgentTester.h"

ENGINE_COMPONENT(CrowdGroup);

using CommonUtility::Debug;

namespace {

constexpr const char* SeaOfPlayerBattles = "Assets/PublicAssets/Config/BattleUseData/PVP_NavData.bytes";

// Kept as a service, so that the static accessor needs no group at hand.
struct ResetNAVDebugInfo {
    Engine::CallbackList<> receivers;
};

}  // namespace

Engine::CallbackList<>& CrowdGroup::ResetNAVDebugInfoEvent() {
    return Engine::Service<ResetNAVDebugInfo>().receivers;
}

void CrowdGroup::OnStart() {
    DebugMeshDrawer::Setup();
    const auto sea = Utility::Resource::LoadManager::LoadResourceDirectly<Engine::TextAsset>(SeaOfPlayerBattles);
    if (!sea) return Debug::LogError(std::string("There is no ") + SeaOfPlayerBattles);
    NAVMeshSystem::BuildNAVFromMemoryData(_sceneID, sea->bytes);
    if (!_destTemplate.Get()) return Debug::LogError("The crowd has no template for its agents");
    if (_onlyone) {
        if (auto* const slot = GetSlotTransform("Slot_Center")) SpawnAgent(*slot);
        return;
    }
    for (const auto& [name, slot] : GetSlotTransforms())
        if (slot) SpawnAgent(*slot);
}

void CrowdGroup::SpawnAgent(Engine::Transform& slot) {
    auto* const agent = _destTemplate.Get()->Instantiate().Get<RecastCrowdAgentTester>();
    if (!agent) return Debug::LogError("The template of the crowd's agents has no RecastCrowdAgentTester");
    // The agent's OnStart reads the start position and the scene, so both must be set before it
    // runs.
    agent->SetStartPosition(slot.Position());
    agent->TargetTransform = slot;
    agent->SceneID = _sceneID;
    _crowdAgents.emplace_back(agent);
}

void CrowdGroup::OnFrame() {
    const float deltaTime = GetRuntime().Time().delta;
    // Counts before ProcessClick, so a new press gets its whole time. Released after 0.3 s it has
    // 0.2 left and is a click; after 0.6 s it has 0 and is none.
    if (_pressed) _restClickTime = std::max(_restClickTime - deltaTime, 0.0f);
    ProcessClick();
    NAVMeshSystem::Update(_sceneID, deltaTime);
    for (const auto& agent : _crowdAgents)
        if (agent) agent->ProcessUpdate();
}

void CrowdGroup::ProcessClick() {
    const auto& input = GetRuntime().Service<Engine::Input>();
    // Looked at before the release, so a press and release within one frame still make a click.
    if (input.WasPressed(Engine::PointerButton::Left)) {
        _pressed = true;
        _restClickTime = _clickTime;
    }
    if (!input.WasReleased(Engine::PointerButton::Left)) return;
    _pressed = false;
    if (_restClickTime <= 0) return;
    // When the mouse is on no collider the slots stay, and the agents are sent to them all the
    // same.
    if (const auto ground = PointedGround(GetRuntime())) selfTransform->SetLocalPosition(*ground);
    for (const auto& agent : _crowdAgents)
        if (agent) agent->UpdateTargetTransform();
}

void CrowdGroup::OnDestroyed() {
    // The agents first: their places in the crowd end with the mesh.
    for (const auto& agent : _crowdAgents)
        if (agent) agent->GetObject().DestroyNow();
    if (_obstacleID >= 0) {
        NAVMeshSystem::RemoveObstacle(_sceneID, _obstacleID);
        ResetNAVDebugInfoEvent().Raise();
    }
    NAVMeshSystem::RemoveNAVMeshData(_sceneID);
}
