#pragma once

#include "tables/items/ItemTypes.h"

/// The cards of food, metal, oil and uranium, whose types follow each other in this order.
namespace ResourceCards {

constexpr int Count = 4;

constexpr bool Contains(EItemType type) {
    return type >= EItemType::eFOOD_CARD && type <= EItemType::eURANIUM_CARD;
}
constexpr int IndexOf(EItemType card) {
    return int(card) - int(EItemType::eFOOD_CARD);
}
constexpr EItemType At(int index) {
    return EItemType(int(EItemType::eFOOD_CARD) + index);
}
/// Also the id of the resource's own item.
constexpr EItemType ResourceOf(EItemType card) {
    return EItemType(int(EItemType::eFOOD) + IndexOf(card));
}
constexpr EItemType CardOf(EItemType resource) {
    return At(int(resource) - int(EItemType::eFOOD));
}

}  // namespace ResourceCards
