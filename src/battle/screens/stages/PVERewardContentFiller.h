#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class ListScrollRect;
class PVERewardListItem;
struct PVESweepInitData;
namespace ProtocolDefine {
struct StageReward;
}

/// Reveals the runs of a sweep one after the other.
class PVERewardContentFiller : public BaseComponent {
public:
    void SetData(const PVESweepInitData& data);

private:
    Engine::Routine OnRevealRows();

    Engine::Field<PVERewardListItem> ItemTemplate{this, "ItemTemplate"};
    Engine::Field<class ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<float> WaitSecond{this, "WaitSecond", 0.3f};     ///< before each row
    Engine::Field<float> ScrollSpeed{this, "ScrollSpeed", 0.03f};  ///< how long it takes to a new row, in 10 seconds

    RecordRows _rows{ListScrollRect};
    std::vector<std::shared_ptr<ProtocolDefine::StageReward>> _rewardList;
    Engine::RoutineHandle _reveal;
};
