#pragma once

#include <cstdint>
#include <memory>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class SpriteSwitcher;

namespace Engine {
class Text;
}
namespace TableManager {
class GuildWarehouseSetting;
}

/// A resource that the alliance has collected. Enough of it can be exchanged for a gift to each member.
class WareHouseExchangeItem : public BaseComponent {
public:
    void OnStart() override;

    /// Without a record there never was any.
    void Set(int itemId, const std::shared_ptr<const Wire::ItemInfo>& stock,
             const TableManager::GuildWarehouseSetting& setting);
    void OnClickExchange();

private:
    void ShowRequirement();

    Engine::Field<Engine::Button> ExchangeButton{this, "ExchangeButton", &WareHouseExchangeItem::OnClickExchange};
    Engine::Field<Engine::Text> RequireCount{this, "RequireCount"};
    Engine::Field<Engine::Text> StorageCount{this, "StorageCount"};
    Engine::Field<SpriteSwitcher> SpriteSwitch{this, "SpriteSwitch"};  ///< by the item's id

    const TableManager::GuildWarehouseSetting* _warehouseSetting = nullptr;
    std::shared_ptr<const Wire::ItemInfo> _itemInfo;
    std::int64_t _requireCount = 0;  ///< grows with the alliance
};
