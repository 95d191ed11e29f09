/*
 * Picks one of five sprites by the position of the type in a fixed table.
 */
#include "views/items/ResourceIcon.h"

#include <algorithm>

#include "engine/object/ComponentClass.h"
#include "tables/items/ItemTypes.h"

ENGINE_COMPONENT(ResourceIcon);

void ResourceIcon::Set(EItemType type) {
    using enum EItemType;
    // The order must match that of _sprites: eOIL is at 2 and takes _sprites[2].
    static constexpr EItemType Types[] = {eFOOD, eMETAL, eOIL, eURANIUM, eGOLD};
    const auto index = std::size_t(std::ranges::find(Types, type) - Types);
    const bool isKnown = index < std::size(Types);
    if (isKnown) _icon->SetSprite(_sprites[index]);
    _icon->SetEnabled(isKnown);
}
