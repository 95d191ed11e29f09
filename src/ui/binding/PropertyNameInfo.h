#pragma once

#include "core/types/OrderedMap.h"
#include "events/properties/PropertyKey.h"
#include "ui/binding/PropertyTypes.h"

namespace PropertyObserve {

/// Which type of value each name has, for tools that write bindings.
class PropertyNameInfo {
public:
    PropertyNameInfo();

    /// A name that is there keeps its type; that is reported as an error.
    void AddNameToTypeMapping(PropertyKey key, PropertyType type);

    Core::OrderedMap<PropertyKey, PropertyType> nameToTypeDic;
};

}  // namespace PropertyObserve
