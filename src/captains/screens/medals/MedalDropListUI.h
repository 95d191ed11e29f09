/*
 * Declares a list whose rows are made from Template and kept in _itemList. Init fills it for one
 * stage and reports clicks as item id and target.
 */
#pragma once

#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class ItemInfoBindView;
namespace Engine {
class RectTransform;
}
namespace TableManager {
class PVEStageSetting;
}

/// What a stage may drop.
class MedalDropListUI : public Engine::Component {
public:
    using ClickCallback = Engine::Callback<void(int id, Engine::RectTransform* target)>;

    void Init(const TableManager::PVEStageSetting& stageSetting, ClickCallback onClickItem);

private:
    Engine::Field<ItemInfoBindView> Template{this, "Template"};

    RecordRows _itemList;
};
