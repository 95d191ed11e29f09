#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/ui/RectTransform.h"
#include "protocol/messages/Forward.h"

class RallyItemInfo;
class WonderScroll;

/// The other side's troops in a battle, in a plain list.
class SimpleTroopListView : public Engine::Component {
public:
    using Troop = std::shared_ptr<Wire::PlayerTroopInfo>;

    virtual void Init(const RallyItemInfo& rally);
    /// From the next time on that the list draws him.
    void SetItemExpand(const Wire::PlayerTroopInfo& troop, bool isExpand);

    void OnCreated() override;

protected:
    virtual const std::vector<Troop>& SourceIn(const Wire::RallyInfo& rally) const;
    /// By what the list remembers who is unfolded.
    virtual std::uint64_t KeyOf(const Wire::PlayerTroopInfo& troop) const;

    std::map<std::uint64_t, bool> _itemCollapseData;  ///< true for those that are unfolded

private:
    void RefreshView(Engine::RectTransform& row, const Wire::PlayerTroopInfo& troop);

    Engine::Field<WonderScroll> RallyScrollView{this, "RallyScrollView"};
    Engine::Field<Engine::RectTransform> ListItem{this, "ListItem"};  ///< with a PlayerListItem

    std::vector<Troop> _source;
    bool _isBindViewObject = false;
};
