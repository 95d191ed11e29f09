#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class ItemDisplayer;
class ItemInfoBindView;
namespace Engine {
class RectTransform;
}
namespace ProtocolDefine {
struct ItemInfo;
}

/// Icons of items that the server has given. Many lists of rewards use it.
class PVERewardGroup : public Engine::Component {
public:
    using Rewards = std::vector<std::shared_ptr<ProtocolDefine::ItemInfo>>;
    using ClickCallback = Engine::Callback<void(int itemID, Engine::RectTransform* target)>;

    /// A tap explains the item.
    void SetData(const Rewards& reward);
    /// The same through the window's displayer.
    void SetData(const Rewards& reward, ItemDisplayer* itemDisplayer);
    /// An item that the tables lack is logged and left out.
    void RefreshData(const Rewards& reward, ClickCallback onItemClick);

    void OnClickDetial(int itemID, Engine::RectTransform* target);
    /// Lists what the item holds.
    void OnClickDetialWindow(int itemID, Engine::RectTransform* target);
    void OnItemClick(int itemID, Engine::RectTransform* target);

private:
    Engine::Field<ItemInfoBindView> ItemInfoTemplate{this, "ItemInfoTemplate"};

    Engine::Ref<ItemDisplayer> _itemDisplayer;
    RecordRows ItemList;
};
