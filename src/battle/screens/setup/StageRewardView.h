/*
 * Declares the component that shows the rewards of the stage passed to Refresh, the call through
 * which IViewShell hands over a new value. AddRewards takes one reward id at a time and is told
 * whether it belongs to the first victory.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "ui/binding/ViewContainer.h"
#include "ui/lists/RecordRows.h"

class ItemDisplayer;
class ListScrollRect;
class StageController;
class StageItemView;
namespace TableManager {
class PVEStageSetting;
}

/// What the selected stage yields. The rewards of the first victory come first, until it is won.
class StageRewardView : public Engine::Component, public IViewShell<const TableManager::PVEStageSetting*> {
public:
    void Refresh(const TableManager::PVEStageSetting* const& value) override;

    void OnStart() override;

private:
    void AddRewards(int rewardId, bool isForFirstVictory);

    Engine::Field<StageController> _container{this, "_container"};
    Engine::Field<ListScrollRect> _listScrollRect{this, "_listScrollRect"};
    Engine::Field<StageItemView> _itemVIew{this, "_itemVIew"};
    Engine::Field<ItemDisplayer> _itemDisplayer{this, "_itemDisplayer"};

    // Built from _listScrollRect, so it must stay declared below it: members are initialised in
    // the order of their declaration.
    RecordRows _rows{_listScrollRect};
};
