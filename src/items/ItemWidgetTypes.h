#pragma once

// What the templates and the data of item windows hold.

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "engine/render/Texture.h"
#include "engine/template/Event.h"
#include "engine/template/Field.h"
#include "tables/items/ItemTypes.h"

namespace Utility {
class MessageBoxRequest;
}

struct ItemTypeIconInfo : Engine::Record {
    Engine::Field<EItemType> itemType{this, "itemType"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> iconSprite{this, "iconSprite"};
};

using ItemIDInvokeEvent = Engine::Event<std::int32_t>;

/// Whether these goods may be bought. If not, it may fill in a box to show instead.
using dStoreMenuDoubleCheck = std::function<bool(int goodsId, std::optional<Utility::MessageBoxRequest>& box)>;
