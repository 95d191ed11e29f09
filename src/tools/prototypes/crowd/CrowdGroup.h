#pragma once

#include <memory>
#include <vector>

#include "engine/object/Callback.h"
#include "engine/template/Template.h"
#include "render/grid/SlotProcessor.h"

class RecastCrowdAgentTester;

/// Ships of a crowd on the sea of player battles, one for each slot of this object. A short click on the ground moves
/// the slots there, and the ships after them.
class CrowdGroup : public SlotProcessor {
public:
    /// Raised when a group has taken its obstacle away.
    static Engine::CallbackList<>& ResetNAVDebugInfoEvent();

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void SpawnAgent(Engine::Transform& slot);
    void ProcessClick();

    Engine::Field<std::shared_ptr<Engine::Template>> _destTemplate{this, "_destTemplate"};  ///< has the tester
    Engine::Field<bool> _onlyone{this, "_onlyone"};           ///< a single ship, at "Slot_Center"
    Engine::Field<int> _obstacleID{this, "_obstacleID", -1};  ///< ends with the group

    static constexpr std::uint32_t _sceneID = 1000;
    static constexpr float _clickTime = 0.5f;  ///< in seconds; a longer press is no click
    std::vector<Engine::Ref<RecastCrowdAgentTester>> _crowdAgents;
    bool _pressed = false;
    float _restClickTime = 0;
};
