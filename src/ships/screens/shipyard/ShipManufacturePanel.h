#pragma once

#include <cstdint>
#include <memory>

#include "events/component/BaseComponent.h"
#include "events/properties/SubscribableField.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/binding/ViewContainer.h"

class KeyboardSlider;
class RequireCostInfo;
class ShipProgressInfo;
class ShipSetInfo;
class ShipyardController;
namespace TableManager {
class ManufactureSetting;
}

/// What it takes to build the shown ships or to upgrade them, and the buttons that start it. Its object is off while
/// the shipyard works.
class ShipManufacturePanel : public BaseComponent,
                             public IViewShell<std::shared_ptr<ShipSetInfo>>,
                             public IViewShell<std::shared_ptr<ShipProgressInfo>> {
public:
    void Refresh(const std::shared_ptr<ShipSetInfo>& ship) override;
    void Refresh(const std::shared_ptr<ShipProgressInfo>& info) override;

    void SetAmount(int amount);
    void RefreshImmediately() { RefreshView(); }
    /// Offers cards for the resource.
    void ShowResourceUI(int itemId);
    void RequestManufacture(bool immediately);
    void GotoResearch();

    static bool IsUnlock(const ShipSetInfo& ship);
    /// Of the ships that the job makes.
    int GetManufactureShipID() const;

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    using Switch = CommonUtility::EventSystem::SubscribableField<bool>;

    void TakeCosts();
    void InitSlider(bool isNewShip);
    void RefreshView();
    /// Null for a ship that the tables lack.
    const TableManager::ManufactureSetting* GetManufacture() const;
    std::int64_t GetManufactureTime() const;
    /// How many may be made at once. Below 1 while that is not known yet.
    int GetMaxValue() const;
    /// False, and the player is told, when he would have too many of these ships.
    bool CheckMaxShipCount(int shipId, int count) const;
    std::int64_t Gold() const;

    Engine::Field<ShipyardController> _controller{this, "_controller"};
    Engine::Field<RequireCostInfo> _costFood{this, "_costFood"};
    Engine::Field<RequireCostInfo> _costMetal{this, "_costMetal"};
    Engine::Field<RequireCostInfo> _costOil{this, "_costOil"};
    Engine::Field<RequireCostInfo> _costUranium{this, "_costUranium"};
    Engine::Field<KeyboardSlider> _keyboardSlider{this, "_keyboardSlider"};
    StringInvokeEvent _manufactureTime{this, "_manufactureTime"};
    StringInvokeEvent _purchaseGold{this, "_purchaseGold"};
    Engine::Event<> _showLock{this, "_showLock"};
    Engine::Event<> _showUnlock{this, "_showUnlock"};
    BoolInvokeEvent _lacksResearch{this, "_lacksResearch"};            ///< that is what the ship is locked by
    BoolInvokeEvent _buttonInteractable{this, "_buttonInteractable"};  ///< of the button without gold

    int _amount = 0;
    int _food = 0, _metal = 0, _oil = 0, _urnium = 0;  ///< of one ship
    int _time = 0;                                     ///< of one ship, in seconds, without the player's bonuses
    int _gold = 0;                                     ///< to have all of it at once
    std::shared_ptr<ShipSetInfo> _shipInfo;
    bool _isSliderReady = false;

    // Published while the panel is enabled.
    Switch _enableChangeAmount, _enableManufacture, _enablePurchase;

    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<std::int64_t>> _goldListener;
    Counted<EventListener> _shipProduceMaxListener;
};
