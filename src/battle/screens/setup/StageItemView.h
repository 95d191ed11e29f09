#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/binding/InvokeEvents.h"

class ItemDisplayer;
class ItemInfoBind;
class ItemInfoBindView;

/// A reward of a stage, which may be for the first victory alone.
class StageItemView : public Engine::Component {
public:
    void InitView(const std::shared_ptr<ItemInfoBind>& item, bool isFirstTime);
    /// Whoever explains the item when it is tapped.
    void SetDisplayer(ItemDisplayer& displayer);

private:
    Engine::Field<ItemInfoBindView> _item{this, "_item"};
    BoolInvokeEvent _oneTimeReward{this, "_oneTimeReward"};
};
