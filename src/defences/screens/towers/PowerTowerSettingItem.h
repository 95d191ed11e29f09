#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/images/IconIdToSpriteCollection.h"

namespace Engine {
class Button;
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class ManufactureMaterialSetting;
class PowerTowerSetting;
}  // namespace TableManager
class ItemInfoBind;
class LanguageSwitcher;
class PowerTowerLevelText;
class PowerTowerSubPanel;
class TimeText;
class UITextHandler;

/// A kind of power tower with what it takes to produce one, which follows the player's stock of stones.
class PowerTowerSettingItem : public BaseComponent {
public:
    void SetTowerSetting(const TableManager::PowerTowerSetting& row);

    /// Orders one, and closes the window of the production.
    void OnProduceClick();
    /// Offers to change the stones.
    void OnMaterialClick();
    void OnFrame() override;

private:
    /// The stones, or null. There is only one kind of material.
    const TableManager::ManufactureMaterialSetting* Material() const;
    void ShowStock(const TableManager::ManufactureMaterialSetting& material);

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<LanguageSwitcher> towerNameText{this, "towerNameText"};
    Engine::Field<Engine::Text> powerText{this, "powerText", Optional};
    Engine::Field<Engine::Image> towerIcon{this, "towerIcon"};
    Engine::Field<PowerTowerLevelText> levelText{this, "levelText"};
    Engine::Field<Engine::Image> mineIcon{this, "mineIcon", Optional};
    Engine::Field<UITextHandler> mineLevelText{this, "mineLevelText", Optional};
    Engine::Field<UITextHandler> costText{this, "costText", Optional};
    Engine::Field<Engine::SceneObject> canTranformHint{this, "canTranformHint", Optional};
    Engine::Field<TimeText> timeText{this, "timeText", Optional};
    Engine::Field<Engine::Button> produceBtn{this, "produceBtn", Optional};
    Engine::Field<Engine::SceneObject> VFXObj{this, "VFXObj", Optional};
    Engine::Field<PowerTowerSubPanel> subPanel{this, "subPanel", Optional};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> towerIconCollection{this, "towerIconCollection"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> mineIconCollection{this, "mineIconCollection"};

    const TableManager::PowerTowerSetting* _towerSetting = nullptr;
    std::shared_ptr<ItemInfoBind> _itemInfo;
    int _lastItemAmount = -1;
};
