#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "protocol/messages/Forward.h"

class CommonItemView;
class NumberSwitcher;
class ResourceIcon;
namespace Engine {
class Text;
}
namespace TableManager {
class StoreSetting;
}

/// One offer of the port, with buttons to take it and to have it replaced.
class PortItemView : public Engine::Component {
public:
    Engine::Callback<void(int itemId)> OnDetailClick;
    Engine::Callback<void(int index, const Wire::PortItem&)> OnRefreshClick, OnExchangeClick;

    /// False for one in an unknown state and, logged, for goods that the tables lack.
    static bool CanShow(const Wire::PortItem& offer);
    /// With an offer that can be shown, and its place in the server's list.
    void SetItem(int index, std::shared_ptr<Wire::PortItem> item, bool hasRefreshed);
    /// Who lacks the price is offered the way to more.
    void Purchase();

private:
    void Refresh(bool hasRefreshed);
    void OnRefresh();
    void OnShowDetail();
    void OfferMoreCurrency() const;

    Engine::Field<Engine::Button> _refreshBtn{this, "_refreshBtn", &PortItemView::OnRefresh};
    Engine::Field<Engine::Text> _itemName{this, "_itemName"};
    Engine::Field<Engine::Text> _outline{this, "_outline"};  ///< the short text on the icon
    Engine::Field<CommonItemView> _itemView{this, "_itemView"};
    Engine::Field<NumberSwitcher> _stars{this, "_stars"};
    Engine::Field<ResourceIcon> _coinIcon{this, "_coinIcon"};
    Engine::Field<Engine::Text> _coinAmount{this, "_coinAmount"};
    Engine::Field<Engine::Button> _purchaseBtn{this, "_purchaseBtn"};
    Engine::Field<Engine::Button> _detailButton{this, "_detailButton", &PortItemView::OnShowDetail};
    Engine::Field<Engine::SceneObject> _purchasedMark{this, "_purchasedMark"};

    int _index = 0;
    std::shared_ptr<Wire::PortItem> _item;
    const TableManager::StoreSetting* _storeSetting = nullptr;
};
