#pragma once

#include "battle/scene/camera/CutsceneQueueData.h"
#include "engine/object/Component.h"

/// The close-up that a developer wants to see in a BattleSimpleDisplay.
class CutsceneTester : public Engine::Component {
public:
    /// Otherwise the one that belongs to the attacker is taken.
    Engine::Field<bool> usedTestCutscene{this, "usedTestCutscene"};
    Engine::Field<std::string> cutsceneName{this, "cutsceneName"};
    Engine::Field<std::vector<std::shared_ptr<Engine::Template>>> usedTemplates{this, "usedTemplates"};
    /// If set, it plays in place of the two above.
    Engine::Field<std::shared_ptr<CutsceneQueueData>> usedCutsceneData{this, "usedCutsceneData"};
};
