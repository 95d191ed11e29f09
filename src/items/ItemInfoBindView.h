#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "tables/ItemInfoBind.h"

/// Shows an item with its amount. It has no looks yet and only knows which item it is.
class ItemInfoBindView : public Engine::Component {
public:
    /// A need of -1 shows no needed amount.
    void InitView(std::shared_ptr<ItemInfoBind> item, [[maybe_unused]] int need, [[maybe_unused]] bool forceUse) {
        _item = std::move(item);
    }
    const std::shared_ptr<ItemInfoBind>& Item() const { return _item; }

private:
    std::shared_ptr<ItemInfoBind> _item;
};
