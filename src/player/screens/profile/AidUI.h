#pragma once

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class AmountText;
class ItemInfoBindView;

namespace TableManager {
class ItemSetting;
}

/// One resource of the window below.
class AidResourceUI : public Engine::Component {
public:
    void Init(const TableManager::ItemSetting& item, int amount);

private:
    Engine::Field<ItemInfoBindView> ItemUI{this, "ItemUI"};
    Engine::Field<::AmountText> AmountText{this, "AmountText"};
};

/// The resources that wait for the player as a compensation. Without any it lists and claims nothing.
class AidUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnReloaded() override;
    /// Food, metal, oil and uranium have the indices from 0 to 3.
    void SetResourceUI(int index, AidResourceUI& row);
    /// Closes the window without waiting for the server.
    void OnClickReceive();

private:
    Engine::Field<AidResourceUI> ResourceUIList{this, "ResourceUIList"};

    RecordRows _rows;
};
