#pragma once

#include "battle/views/display/ShipAI.h"

namespace AISystem {

/// Owns the minds of all ships that fight only to be looked at. One scene at a time hosts them: it calls Initialize
/// first, Update in every frame, and Release when it ends.
class ShiAIManager : public StateSystem::StateProcessorManager, public IAIManagement, public Engine::Tracked {
public:
    /// The one of this runtime.
    static ShiAIManager& Instance();

    /// Whether Update does anything; all ships freeze otherwise.
    bool EnableUpdate = true;

    bool Initialize() override;
    /// Stamps the record and copies it; the caller then sets the display. Null when the ship cannot begin, which is so
    /// without a hosting scene.
    ShipAI* CreateShipAI(ShipAIInitData& shipAIInitData);
    void Clear() override;
    void Update(float deltaTime) override;
    ShipAI* FindEnemy(const ShipAI& selfAI) const override;

protected:
    void ProcessBeforePostUpdate(float deltaTime) override;
    std::unique_ptr<StateSystem::StateProcessor> BuildStateProcessor() override;
};

}  // namespace AISystem
