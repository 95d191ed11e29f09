#pragma once

#include <memory>
#include <optional>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/images/IconIdToSpriteCollection.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class ItemSetting;
class ManufactureMaterialSetting;
}  // namespace TableManager
class ItemInfoBind;
class LanguageSwitcher;
class PowerTowerSubPanel;

/// A stone for power towers with an amount, which follows the player's stock. A mark shows while there are enough.
class MineIconWithAmountText : public BaseComponent {
public:
    /// What he owns; enough are those that make a stone of the next quality.
    void SetItemSetting(const TableManager::ItemSetting& item);
    /// What he owns beside what is needed. Without a need there is no mark.
    void SetItemSetting(const TableManager::ItemSetting& item, std::optional<int> required);
    /// Only what is needed.
    void SetMaterialSetting(const TableManager::ManufactureMaterialSetting& material);
    /// Null for a material.
    const std::shared_ptr<ItemInfoBind>& ItemInfo() const { return _itemInfo; }

    /// Offers to change the stone into its neighbours in quality.
    void OnClick();
    void OnFrame() override;

private:
    void ShowItem(const TableManager::ItemSetting& item, int iconId);
    void ShowOwned();
    void ShowEnough(bool isEnough);

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::Image> iconImage{this, "iconImage"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> iconCollection{this, "iconCollection"};
    Engine::Field<Engine::Text> amountText{this, "amountText"};
    Engine::Field<Engine::Text> levelText{this, "levelText", Optional};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText", Optional};
    Engine::Field<Engine::SceneObject> canTransformHint{this, "canTransformHint", Optional};
    Engine::Field<Engine::SceneObject> VFXObj{this, "VFXObj", Optional};
    Engine::Field<PowerTowerSubPanel> subPanel{this, "subPanel", Optional};

    const TableManager::ItemSetting* _itemSetting = nullptr;
    std::shared_ptr<ItemInfoBind> _itemInfo;
    int _lastItemAmount = -1;
    std::optional<int> _specifyAmount;  ///< from which on there are enough
    bool _showSemicolon = false;        ///< that amount is shown too
};
