#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class Countdown;
class PortEvent;
class PortItemView;
class StorageItemBind;
namespace Engine {
class TweenAnimation;
}

/// The offers of the port. It asks for them when it is shown and when they are due to be renewed.
class PortUI : public Utility::UI::UIRootHandler {
public:
    using Entry = std::shared_ptr<StorageItemBind>;

    void OnShow() override;
    void OnHide() override;

    /// What a reward holds, and the key of what kind it is. An unknown one is logged and changes neither.
    static void GetRewardData(int rewardId, std::string& hint, std::vector<Entry>& list);

private:
    void OnPortEvent(PortEvent& event);
    void Refresh();
    void OnCountdown();
    /// Asks until the server has other offers.
    Engine::Routine RenewOffers();
    void OnRefreshClick(int index, const Wire::PortItem& offer);
    void OnExchangeClick(int index, const Wire::PortItem& offer);
    /// False for one that was pressed while the server renewed the list: the request would mean another.
    bool IsOffered(int index, const Wire::PortItem& offer) const;
    void OnItemDetialClick(int itemId);
    void ShowRewardDetail(const Entry& entry, int rewardId);

    Engine::Field<PortItemView> _normal{this, "_normal"};
    Engine::Field<Countdown> _countdown{this, "_countdown"};
    Engine::RoutineHandle _renewal;
    // One for each place.
    Engine::FieldList<Engine::TweenAnimation> _refreshVFXs{this, "_refreshVFXs"};
    Engine::FieldList<Engine::TweenAnimation> _exchangeVFXs{this, "_exchangeVFXs"};

    bool _hasRefreshed = false;
    std::int64_t _refreshTimeOffset = 0;
    std::vector<std::shared_ptr<Wire::PortItem>> _portItem;
    RecordRows _offers;
};
