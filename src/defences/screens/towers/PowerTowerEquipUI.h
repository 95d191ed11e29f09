/*
 * Binds the shared list window to a single space. PowerTowerListUI calls Refresh when the tower
 * list changes and asks SpaceToPlaceOn where a card should place its tower; the overrides here
 * answer both from _curSelectedSpaceId. The placed tower and the essence item stay in members
 * between refreshes, for OnFrame and the click handlers.
 */
#pragma once

#include "defences/screens/towers/PowerTowerListUI.h"

class ItemInfoBind;
class PowerTowerLevelText;

/// One space for power towers: the tower that stands there, which can be charged or taken off, and all others that can
/// be placed instead. It opens with a PowerTowerEquipUiInitData.
class PowerTowerEquipUI : public PowerTowerListUI {
public:
    int GetCurrentSelectedSpaceId() const { return _curSelectedSpaceId; }

    void OnChargeClick();
    void OnRemoveClick();

    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

private:
    void Refresh() override;
    int SpaceToPlaceOn() const override { return _curSelectedSpaceId; }
    void ShowPlacedTower();

    Engine::Field<AmountText> powerEssenceAmount{this, "powerEssenceAmount"};
    Engine::Field<AmountText> consumepowerEssenceAmount{this, "consumepowerEssenceAmount"};
    // Both colours default to white, so a shortage is visible only if the template sets them
    // apart.
    Engine::Field<Engine::Color> enoughColor{this, "enoughColor", Engine::Color::White()};
    Engine::Field<Engine::Color> notEnoughColor{this, "notEnoughColor", Engine::Color::White()};
    Engine::Field<Engine::SceneObject> noTowerRoot{this, "noTowerRoot"};
    Engine::Field<LanguageSwitcher> areaText{this, "areaText"};
    Engine::Field<Engine::SceneObject> hasTowerRoot{this, "hasTowerRoot"};
    Engine::Field<LanguageSwitcher> towerName{this, "towerName"};
    Engine::Field<PowerTowerLevelText> levelText{this, "levelText"};
    Engine::Field<Engine::Image> towerIcon{this, "towerIcon"};
    Engine::Field<LanguageSwitcher> currentEffectName{this, "currentEffectName"};
    Engine::Field<AmountText> currentEffectValue{this, "currentEffectValue"};
    Engine::Field<Engine::SceneObject> buffUpEffect{this, "buffUpEffect"};
    PowerTowerChargeView _charge{{this, "buffUpRoot"},
                                 {this, "buffUpSlider"},
                                 {this, "buffUpTime"},
                                 {this, "fillImage"},
                                 {this, "colorSetting"}};
    // What a charge would add.
    Engine::Field<Engine::SceneObject> buffUpEffectRoot{this, "buffUpEffectRoot"};
    Engine::Field<LanguageSwitcher> buffUpEffectName{this, "buffUpEffectName"};
    Engine::Field<AmountText> buffUpEffectValue{this, "buffUpEffectValue"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> powertowerIconCollection{this, "powertowerIconCollection"};

    // -1 until OnShow gets data. Cards treat that as no space, so a tap on them does nothing.
    int _curSelectedSpaceId = -1;
    std::string _curSpaceStr;
    // Null while nothing stands on the space; Refresh alone assigns it.
    PowerTowerSystem::Tower _curPlacedTowerInfo;
    // Null without an ItemSystem; OnFrame then leaves the stock and the price colour alone.
    std::shared_ptr<ItemInfoBind> _powerEssenceItem;
};
