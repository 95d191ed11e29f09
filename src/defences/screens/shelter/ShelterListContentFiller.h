#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class LanguageSwitcher;
class ListScrollRect;
class ShelterListItem;
class ShelterTimeGroup;
class ShipSet;
class ShipSetInfo;
class UITextHandler;
namespace Engine {
class Button;
}

/// The rows of the shelter, one for each kind of ship, and how many of each the player has chosen. Each visit
/// begins with as many as the shelter holds.
class ShelterListContentFiller : public BaseComponent {
public:
    using Ships = std::vector<std::shared_ptr<ShipSetInfo>>;

    /// What is chosen is cut to the ships that there are.
    void SetShipDatas(Ships ships);
    /// Shows the hidden ships as chosen.
    void SetShelterCount(const ShipSet& hidden);
    /// Reverses the order of the levels.
    void ChangeSortOrder();
    /// From a row.
    void OnSelectedShipAmountChanged(int shipId, int amount);
    /// By ship id.
    const std::map<int, int>& GetSelectedShipAmount() const { return _selectedShipIdToAmountDic; }

    /// Chooses as many ships as the shelter holds, unless any are hidden.
    void Begin();
    void Forget() { _selectedShipIdToAmountDic.clear(); }

private:
    /// Chooses as many as the shelter holds, from the top; or none, when any are chosen.
    void QuickSelect();
    void OnClickConfirm();
    int Capacity() const;
    std::int64_t SelectedCount() const;
    /// How many more the shelter holds; below 0 when it has become smaller.
    int RemainCount() const;
    void Refresh();
    void ShowShips();
    void UpdateShelterView();
    void SetRemainShipCount();

    Engine::Field<ShelterListItem> itemTemplate{this, "itemTemplate"};
    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<::ShelterTimeGroup> ShelterTimeGroup{this, "ShelterTimeGroup"};
    Engine::Field<Engine::SceneObject> NoShipMessage{this, "NoShipMessage"};
    Engine::Field<LanguageSwitcher> QuickText{this, "QuickText"};
    Engine::Field<Engine::Button> QuickButton{this, "QuickButton", &ShelterListContentFiller::QuickSelect};
    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton", &ShelterListContentFiller::OnClickConfirm};
    Engine::Field<UITextHandler> ShipInShelterCountText{this, "ShipInShelterCountText"};
    Engine::Field<UITextHandler> ShipInShelterCountText2{this, "ShipInShelterCountText2"};

    Ships _shipDatas;
    RecordRows _rows{listScrollRect};
    std::map<int, int> _selectedShipIdToAmountDic;
    int _sortOrder = 1;
};
