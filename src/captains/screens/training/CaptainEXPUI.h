#pragma once

#include "captains/screens/training/CaptainEXPItemUI.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class ItemContinueUseOrBuyView;

/// Asks which captain is to be fed an experience item:
///
///     UIManager::Instance()->Show(UIName::CaptainExpUI, Engine::MakeData(itemId));
class CaptainEXPUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override { Refresh(); }

private:
    void Refresh();
    void OnClickCaptain(const std::shared_ptr<Captain>& captain);
    void OnContinueUseItem(int id, int amount);
    /// Closes with the last of the item.
    void OnItemsChanged();

    Engine::Field<CaptainEXPItemUI> CaptainItem{this, "CaptainItem"};
    Engine::Field<ItemContinueUseOrBuyView> BuyOrUseItem{this, "BuyOrUseItem"};

    int _itemID = 0;  ///< 0 while the window is hidden
    std::shared_ptr<Captain> _selectCaptain;
    RecordRows _captainList;
};
