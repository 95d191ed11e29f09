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

/// The first that is listed for the type; null without one.
inline std::shared_ptr<Engine::Sprite> IconOfType(const Engine::FieldList<ItemTypeIconInfo>& icons, EItemType type) {
    for (const auto& icon : icons)
        if (icon->itemType == type) return icon->iconSprite;
    return nullptr;
}

using ItemIDInvokeEvent = Engine::Event<std::int32_t>;

/// Whether these goods may be bought. If not, it may fill in a box to show instead.
using dStoreMenuDoubleCheck = std::function<bool(int goodsId, std::optional<Utility::MessageBoxRequest>& box)>;
