#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;
class PVERewardListItem;
struct PVESweepInitData;
namespace ProtocolDefine {
struct StageReward;
}

/// Reveals the runs of a sweep one after the other.
class PVERewardContentFiller : public BaseComponent, public IContentFiller {
public:
    void SetData(const PVESweepInitData& data);

    int GetItemCount() override;
    int GetItemType(int index) override;
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

private:
    Engine::Routine OnRevealRows();

    Engine::Field<PVERewardListItem> ItemTemplate{this, "ItemTemplate"};
    Engine::Field<class ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<float> WaitSecond{this, "WaitSecond", 0.3f};     ///< before each row
    Engine::Field<float> ScrollSpeed{this, "ScrollSpeed", 0.03f};  ///< how long it takes to a new row, in 10 seconds

    std::vector<std::shared_ptr<ProtocolDefine::StageReward>> _rewardList;
    int _currentItemCount = 0;
    Engine::RoutineHandle _reveal;
};
