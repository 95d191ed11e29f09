#pragma once

#include <string>

#include "engine/template/Field.h"

class ItemUseOrBuyView;
namespace Engine {
class RectTransform;
}

/// Lets a screen explain items, and offer one for use.
class ItemDisplayer : public Engine::Component {
public:
    void ShowItemHint(int itemId, Engine::RectTransform* target);
    /// At the price of the usual shop.
    void ShowBuyItem(int itemId, const std::string& title);

    void OnCreated() override;

private:
    /// Where the panel goes; without one, the own object.
    Engine::Field<Engine::SceneObject> _root{this, "_root", Engine::Unset::StaysEmpty};
    Engine::Field<ItemUseOrBuyView> _itemUseOrBuyTemplate{this, "_itemUseOrBuyTemplate", Engine::Unset::StaysEmpty};
    Engine::Field<ItemUseOrBuyView> _itemUseOrBuyRoot{this, "_itemUseOrBuyRoot", Engine::Unset::StaysEmpty};
};
