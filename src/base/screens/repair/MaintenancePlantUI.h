#pragma once

#include "base/repair/RepairPlan.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/windows/UIRootHandler.h"
#include "views/progress/IProductInfo.h"

class AmountText;
class DestroyDamagedShipPanel;
class ListScrollRectAutoResize;
class MaintenanceList;
class NotifyShipRefreshEvent;
class ProductProcessBar;
class ScheduleInfoBind;
class ScheduleListChangeEvent;
class TimeText;
namespace Engine {
class Button;
class Readiness;
class RectTransform;
}  // namespace Engine

/// The window of the repair plant. The player chooses damaged ships and has them repaired or scrapped; while a repair
/// runs, it shows that instead. It needs no data, and comes back after another window with the ships that were chosen.
class MaintenancePlantUI : public Utility::UI::UIRootHandler, public IProductInfo {
public:
    Engine::Field<DestroyDamagedShipPanel> destroyShipPanel{this, "destroyShipPanel"};

    bool IsFixing() const { return _repairingScheduleInfo != nullptr; }
    /// The rows have changed the selection.
    void OnSelectedShipAmountChangedFromList();

    void OnBackClick() { DestroyUI(); }
    // These offer the cards of a resource.
    void OnFoodClick() { OfferResource(0); }
    void OnMetalClick() { OfferResource(1); }
    void OnOilClick() { OfferResource(2); }
    void OnUraniumClick() { OfferResource(3); }
    void OnFixClick();
    /// Gold pays for the time and for the resources that lack.
    void OnInstantFixClick();
    void OnCancelClick();
    void OnSpeedUpClick();
    /// Scraps the chosen ships at once.
    void OnAbandonClick();
    /// Asks first.
    void OnScrapClick();
    /// Chooses as many as the player's resources pay for.
    void OnQuicklySelectClick() { Select(Owned()); }
    void OnAllSelectClick() { Select(std::nullopt); }

    // For its progress bar.
    int Level() const override { return 0; }
    int Amount() const override { return _fixingAmount; }
    std::string State() const override { return ""; }
    int TypeIconResourceId() const override { return 0; }
    int ScheduleId() const override;

    void OnShow() override;
    void OnHide() override;

private:
    /// What shows the cost in one resource.
    struct ResourceLine {
        Engine::Field<AmountText> totalText, costText;
        Engine::Field<Engine::Button> button;
        Engine::Field<Engine::SceneObject> addIconRoot;
        IntInvokeEvent colorEvent;  ///< 1 when he has enough, else 0
    };

    static RepairPlan::Resources Owned();

    void Listen();
    void StopListening();
    void TakeCapacity();
    /// By whether the schedules hold a repair.
    void RefreshMode();
    void Refresh();
    void RefreshWhenFixing();
    void OnSelectedShipAmountChanged();
    void RefreshAllCostResourceText();

    void OnShipInfoChanged(const NotifyShipRefreshEvent& event);
    void OnScheduleListChanged(const ScheduleListChangeEvent& event);

    bool CanPay() const;
    /// Tells the player when it has none.
    bool HasSelection() const;
    void Select(const std::optional<RepairPlan::Resources>& budget);
    void OfferResource(int resource) const;

    Engine::Field<MaintenanceList> list{this, "list"};
    Engine::Field<AmountText> totalDamagedShipAmountText{this, "totalDamagedShipAmountText"};
    Engine::Field<AmountText> maxFixShipAmountText{this, "maxFixShipAmountText"};
    Engine::Field<AmountText> totalFixShipAmountText{this, "totalFixShipAmountText"};
    Engine::Field<AmountText> fixGoldText{this, "fixGoldText"};
    Engine::Field<TimeText> fixNeedTimeText{this, "fixNeedTimeText"};
    /// In the order of RepairPlan::Resources.
    ResourceLine resourceLines[4]{{{this, "foodTotalText"},
                                   {this, "foodCostText"},
                                   {this, "foodButton"},
                                   {this, "foodAddIconRoot"},
                                   {this, "foodColorEvent"}},
                                  {{this, "metalTotalText"},
                                   {this, "metalCostText"},
                                   {this, "metalButton"},
                                   {this, "metalAddIconRoot"},
                                   {this, "metalColorEvent"}},
                                  {{this, "oilTotalText"},
                                   {this, "oilCostText"},
                                   {this, "oilButton"},
                                   {this, "oilAddIconRoot"},
                                   {this, "oilColorEvent"}},
                                  {{this, "uraniumTotalText"},
                                   {this, "uraniumCostText"},
                                   {this, "uraniumButton"},
                                   {this, "uraniumAddIconRoot"},
                                   {this, "uraniumColorEvent"}}};
    Engine::Field<Engine::RectTransform> progressUiRoot{this, "progressUiRoot"};
    Engine::Field<Engine::SceneObject> fixUiRoot{this, "fixUiRoot"};
    Engine::Field<ProductProcessBar> progressBar{this, "progressBar"};
    Engine::Field<Engine::Button> fixBtn{this, "fixBtn"};
    Engine::Field<Engine::Button> fixRightNowBtn{this, "fixRightNowBtn"};
    Engine::Field<Engine::Readiness> fixReadiness{this, "fixReadiness"};  ///< of fixBtn: he has the resources
    Engine::Field<Engine::Button> scrapBtn{this, "scrapBtn"};
    Engine::Field<Engine::Button> quickSelectBtn{this, "quickSelectBtn"};
    Engine::Field<Engine::Button> allSelectBtn{this, "allSelectBtn"};
    Engine::Field<Engine::SceneObject> caculatorPanel{this, "caculatorPanel"};
    /// For a template whose list does not make room for the progress by itself.
    Engine::Field<ListScrollRectAutoResize> listResize{this, "listResize", Engine::Unset::StaysEmpty};

    RepairPlan::Selection _selectedCached;  ///< while a repair runs, its ships
    RepairPlan::RequirementData _requirementData;
    int _gold = 0;
    int _fixingAmount = 0, _fixMaxAmount = 0;
    std::shared_ptr<ScheduleInfoBind> _repairingScheduleInfo;
    Counted<EventListener> _shipFixBonuxListener;
};
