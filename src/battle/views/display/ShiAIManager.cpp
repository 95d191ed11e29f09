/*
 * Creates the display ships' minds, drives them and finds their enemies. Initialize makes this
 * manager the one that minds ask for an enemy. In a frame, the minds state the velocity they want,
 * the crowd simulator steps, and their PostUpdate reads what it granted.
 */
#include "battle/views/display/ShiAIManager.h"

#include <cmath>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

namespace AISystem {

ShiAIManager& ShiAIManager::Instance() {
    HOTFIX_STATIC(ShiAIManager, Instance);
    return Engine::Service<ShiAIManager>();
}

bool ShiAIManager::Initialize() {
    HOTFIX(Initialize);
    ShipAI::AIManagementInterface() = this;
    return StateProcessorManager::Initialize();
}

ShipAI* ShiAIManager::CreateShipAI(ShipAIInitData& shipAIInitData) {
    HOTFIX(CreateShipAI, shipAIInitData);
    constexpr float Period = 0.033f;
    const std::int32_t id = CreateStateProcessor();
    // Spreads the minds over the period so that they don't all respond in the same frame: 5
    // processors give 0.005, 40 give 0.040 modulo 0.033, or 0.007.
    shipAIInitData.StartOffestTime = std::fmod(float(StateProcessors().size()) * 0.001f, Period);
    shipAIInitData.ResponseTime = Period;
    auto* const mind = static_cast<ShipAI*>(GetStateProcessor(id));
    if (mind->Initialize(std::make_shared<ShipAIInitData>(shipAIInitData))) return mind;
    // A mind that could not begin must not stay among the processors, where updates and FindEnemy
    // would meet it.
    Remove(id);
    return nullptr;
}

std::unique_ptr<StateSystem::StateProcessor> ShiAIManager::BuildStateProcessor() {
    HOTFIX(BuildStateProcessor);
    return std::make_unique<ShipAI>();
}

void ShiAIManager::Clear() {
    HOTFIX(Clear);
    Engine::Service<CrowdSimulator>().Clear();
    StateProcessorManager::Clear();
}

void ShiAIManager::Update(float deltaTime) {
    HOTFIX(Update, deltaTime);
    if (EnableUpdate) StateProcessorManager::Update(deltaTime);
}

void ShiAIManager::ProcessBeforePostUpdate(float deltaTime) {
    HOTFIX(ProcessBeforePostUpdate, deltaTime);
    Engine::Service<CrowdSimulator>().Step(deltaTime);
}

ShipAI* ShiAIManager::FindEnemy(const ShipAI& selfAI) const {
    HOTFIX(FindEnemy, selfAI);
    ShipAI* best = nullptr;
    float bestDistance = 0;
    bool isBestDesired = false;
    for (const auto& [id, processor] : StateProcessors()) {
        auto& mind = static_cast<ShipAI&>(*processor);
        if (mind.IsDeath() || &mind == &selfAI || mind.IsInvisible() || mind.IsEnemy() == selfAI.IsEnemy()) continue;
        const float distance = Distance(mind.TargetAgent()->position, selfAI.TargetAgent()->position);
        const bool isDesired = mind.SelfType() == selfAI.DesierType();
        const bool isNearer = distance < bestDistance;
        // The desired type counts before distance: a desired ship at 90 replaces another at 10,
        // and is not replaced by one at 5. Within the same rank the nearer wins, and a tie keeps
        // the one found first.
        if (best && (isDesired ? isBestDesired && !isNearer : isBestDesired || !isNearer)) continue;
        best = &mind;
        bestDistance = distance;
        isBestDesired = isDesired;
    }
    return best;
}

}  // namespace AISystem
