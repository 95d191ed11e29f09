#pragma once

#include "engine/template/Field.h"

class PVERewardGroup;
class UITextHandler;
namespace ProtocolDefine {
struct StageReward;
}

/// One run of a sweep: its number, the player's experience and the first items.
class PVERewardListItem : public Engine::Component {
public:
    void SetData(const ProtocolDefine::StageReward& stageReward, int count);

private:
    Engine::Field<UITextHandler> TestText{this, "TestText"};
    Engine::Field<UITextHandler> ExpText{this, "ExpText"};
    Engine::Field<PVERewardGroup> Items{this, "Items"};
    Engine::Field<int> MaxItemCount{this, "MaxItemCount", 5};
};
