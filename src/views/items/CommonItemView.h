#pragma once

#include <memory>
#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/switches/SceneObjectSwitch.h"

namespace ProtocolDefine {
struct ItemInfo;
}

/// Shows an item with its name, icon, quality and amount. Layouts leave out what they have no room for.
class CommonItemView : public Engine::Component, public Engine::PointerClickHandler {
public:
    using ItemInfo = std::shared_ptr<ProtocolDefine::ItemInfo>;

    /// Called with the item when the player taps the view, if it is interactable.
    Engine::Callback<void(const ItemInfo&)> OnClick;

    void SetItemId(ItemInfo itemInfo);
    /// 0 without an item.
    int ItemId() const;
    void RefreshView();
    void SetInteractable(bool interactable) { _interactable = interactable; }

    // Single parts of the view, for things that are no items.
    void SetItemName(const std::string& name);
    void SetItemLevel(const std::string& level);
    void SetItemIcon(const std::string& path);
    void SetItemType(const std::string& path);
    /// By a row of the icon table.
    void SetItemIconById(int id);
    /// A quality without a frame, such as -1, shows none.
    void SetQuality(int quality);
    /// -1 shows none.
    void SetItemAmount(int amount);

    void OnPointerClick(Engine::PointerEvent& event) override;

protected:
    /// There is no such item.
    virtual void Empty();

    Engine::Field<bool> _interactable{this, "_interactable"};
    Engine::Field<bool> _hideIfEmpty{this, "_hideIfEmpty"};
    Engine::Field<Engine::Text> _itemName{this, "_itemName"};
    Engine::Field<Engine::Text> _itemLevel{this, "_itemLevel"};
    Engine::Field<Engine::Text> _itemAmount{this, "_itemAmount"};
    Engine::Field<Engine::Image> _itemIcon{this, "_itemIcon"};
    Engine::Field<Engine::Image> _itemType{this, "_itemType"};
    Engine::Field<Engine::Button> _detail{this, "_detail"};
    Engine::Field<SceneObjectSwitch> _qualitySwitcher{this, "_qualitySwitcher"};

private:
    void ShowDetail(bool show);

    ItemInfo _itemInfo;
};
