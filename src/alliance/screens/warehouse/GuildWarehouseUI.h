#pragma once

#include "ui/windows/UIRootHandler.h"

class ConvertWareHouseResponseEvent;
class LanguageSwitcher;
class TaxRecordListScrollView;
class WareHouseExchangeItem;

namespace Engine {
class Toggle;
}

/// What the alliance has collected in taxes, for members who may exchange it for gifts.
class GuildWarehouseUI : public Utility::UI::UIRootHandler {
public:
    /// Without the base's step: no lesson starts here.
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

    void Refresh();

private:
    void ShowAutoConvert(bool isOn);
    void OnRecvConvert(const ConvertWareHouseResponseEvent& event);

    Engine::Field<LanguageSwitcher> Territory{this, "Territory"};
    Engine::Field<LanguageSwitcher> TaxRatio{this, "TaxRatio"};
    Engine::Field<Engine::Toggle> AutoConvert{this, "AutoConvert"};  ///< takes effect when the window closes
    Engine::FieldList<WareHouseExchangeItem> ItemList{this, "ItemList"};
    Engine::Field<TaxRecordListScrollView> Records{this, "Records"};  ///< begin anew whenever they are activated

    bool _shownAutoConvert = false;  ///< what the switch would say if the player had not moved it
};
