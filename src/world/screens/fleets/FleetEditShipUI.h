#pragma once

#include <memory>
#include <vector>

#include "engine/template/Event.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ships/ShipSet.h"
#include "ui/lists/RecordRows.h"

class Fleet;
class FleetShipIcon;
class FleetShipIconAmount;
class UIKeyboard;
class UITextHandler;

/// The page on which the player chooses the ships of a fleet. It changes the caller's own fleet, in which slots stay
/// where they are when one is emptied; nothing is sent from here. The order and the filter outlast a closing.
class FleetEditShipUI : public BaseComponent {
public:
    /// All slots together hold at most so many ships, unless the limit is FleetSystem::NoShipLimit. With `checkUsing`
    /// only ships at home are offered.
    void Init(std::shared_ptr<Fleet> fleet, int limitSize, bool checkUsing);
    /// Closes the page, which an EditFleetEvent tells.
    void OnEnd();

    void OnClickClearShip();
    /// Shows or hides the sliders for the amounts.
    void OnClickEdit();
    /// Asks for an order and a filter.
    void OnClickSort();

private:
    /// Each from the highest down.
    enum class SortType { Level = 0, Count = 1, ShipId = 2 };

    void OnSortResult(int sortType);
    /// Types of ships; all when the first is 0 or there is none.
    void OnFilterResult(const std::vector<int>& types);
    bool IsPassFilter(int shipId) const;

    const ::ShipSet& Source() const;
    /// Lists the ships on offer anew. What the fleet has of ships that are gone leaves it, from the last slot on.
    void InitShipList();
    void CutLostShips(int shipId, int owned);
    /// Ships of this id that are in none of the slots.
    int FreeCount(int shipId) const;
    /// How many ships the fleet may still take.
    int Room() const;

    void OnFleetChanged();
    /// The slots.
    void RefreshIcon();
    void SetShipIcon(int slot);
    void SetShipAmountIcon(int slot);

    void AddShip(int shipId);
    void RemoveShipIcon(int slot);
    void OnChangeShipCount(int slot, int difference);
    void OpenKeyboard(int slot);

    Engine::Field<FleetShipIcon> ListItemTemplate{this, "ListItemTemplate"};
    Engine::FieldList<FleetShipIcon> FleetShipIcons{this, "FleetShipIcons"};
    Engine::Field<UITextHandler> FleetSizeText{this, "FleetSizeText"};
    Engine::FieldList<FleetShipIconAmount> FleetShipSliderIcons{this, "FleetShipSliderIcons"};
    Engine::Event<> ShowEditEvent{this, "ShowEditEvent"};
    Engine::Event<> HideEditEvent{this, "HideEditEvent"};
    Engine::Field<::UIKeyboard> UIKeyboard{this, "UIKeyboard"};

    std::shared_ptr<Fleet> _fleet;
    std::vector<int> _shipList;  ///< the ids on offer, in their order
    RecordRows _shipIcons;       ///< theirs
    ::ShipSet _shipSet;          ///< all ships as they were at the opening, when busy ones are offered as well
    bool _checkUsing = true;
    int _maxFleetSize = 0;
    int _limitShipSize = 0;
    SortType _sortType = SortType::Level;
    std::vector<int> _filterTypeList{0};
    bool _showSlider = false;
};
