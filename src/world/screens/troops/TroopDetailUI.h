/*
 * Declares the window and the two records it works with: the init data that a caller hands over,
 * and the info that joins a troop with its captains for one row.
 */
#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class ListScrollRect;
class TroopCaptainDetailEvent;
class TroopDetailItemUI;

/// The troops of a march: their ships, and their captains as soon as the server has named them.
class TroopDetailUI : public Utility::UI::UIRootHandler {
public:
    using TroopList = std::vector<std::shared_ptr<Wire::AreaTroopInfo>>;

    struct TroopDetailInitData : Engine::Data {
        TroopDetailInitData(std::uint64_t areaObjectId, TroopDetailUI::TroopList troopList)
            : AreaObjectId(areaObjectId), TroopList(std::move(troopList)) {}

        std::uint64_t AreaObjectId;  ///< the march
        TroopDetailUI::TroopList TroopList;
    };

    struct TroopDetailInfo {
        std::shared_ptr<Wire::AreaTroopInfo> Troop;
        // Empty until the server has answered.
        std::vector<std::shared_ptr<Wire::AreaTroopCaptainInfo>> CaptainList;
    };

    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnRecvTroopCaptainDetailEvent(const TroopCaptainDetailEvent& event);

    Engine::Field<ListScrollRect> ScrollRect{this, "ScrollRect"};
    Engine::Field<TroopDetailItemUI> troopTemplate{this, "troopTemplate"};

    // Declared after ScrollRect, which it takes when built, because members are built in the order
    // of declaration.
    RecordRows _rows{ScrollRect};
    // Stays set after OnHide; an answer must carry this id to be used.
    std::uint64_t _areaObjectId = 0;
    // One entry for each row. OnHide empties it, which also tells OnShow to load again.
    std::vector<TroopDetailInfo> _troopList;
};
