#pragma once

#include "engine/template/Field.h"
#include "tables/items/ItemTypes.h"

/// Lets a button open the resource window on cards of one type.
class ShowResourceUseUI : public Engine::Component {
public:
    Engine::Field<int> resouceId{this, "resouceId"};  ///< an EItemType

    void Show();
};

/// The same for the four resources alone; any other type stands for food.
class ResourceUseRequester : public Engine::Component {
public:
    void Show();

private:
    Engine::Field<EItemType> _itemType{this, "_itemType", EItemType::eFOOD_CARD};
};
