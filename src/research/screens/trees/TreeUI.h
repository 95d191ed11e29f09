#pragma once

#include <functional>
#include <vector>

#include "engine/template/Field.h"
#include "tables/growth/Tree.h"
#include "ui/lists/RecordRows.h"

class TechTreeItemColumnUI;
namespace Engine {
class ScrollRect;
}

/// The tree of a group of researches, or that of the talents: tiers of members, joined by lines to those that they
/// require. The window around it says who stands where.
class TreeUI : public Engine::Component {
public:
    struct Member {
        int id;
        TableManager::TreeCell cell;
        bool isReached;  ///< the player has its first level
        /// One that requires it stands in the same place of another tier than the next.
        bool leadsStraightOn = false;
    };
    /// Lists may be null.
    struct Lines {
        const TableManager::TreeLines::Joined* (*childrenOf)(int id);
        const TableManager::TreeLines::Crossed* horizontal;
        const TableManager::TreeLines::Crossed* vertical;
    };
    /// Fills the item of a member.
    using Fill = std::function<void(const Member& member, Engine::SceneObject& item)>;

    void Show(const std::vector<Member>& members, const Lines& lines, const Fill& fill);
    /// Brings a tier to the top, as far as the tree goes.
    void ScrollTo(int tier);

private:
    void ShowMembers(const std::vector<Member>& members, const Lines& lines, const Fill& fill);
    void ShowConnections(const std::vector<Member>& members, const Lines& lines);

    Engine::Field<TechTreeItemColumnUI> TechColumnUI{this, "TechColumnUI"};  ///< what all tiers are copied from
    Engine::Field<Engine::ScrollRect> scroll{this, "scroll"};

    RecordRows _tiers;
};
