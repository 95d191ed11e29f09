/*
 * Builds a tree from tiers of members and the lines between them. Show makes as many copies of a
 * tier as the rows need and clears them; once they are shown, ShowMembers fills the items, has
 * ShowConnections join neighbouring tiers and then draws the lines that cross cells. ScrollTo
 * measures the shown tiers, so they have to be there first.
 */
#include "research/screens/trees/TreeUI.h"

#include <algorithm>
#include <ranges>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollRect.h"
#include "research/screens/trees/TechTreeItemColumnUI.h"

using TableManager::TreeCell;
using TableManager::TreeLines;

ENGINE_COMPONENT(TreeUI);

void TreeUI::Show(const std::vector<Member>& members, const Lines& lines, const Fill& fill) {
    HOTFIX(Show, members, lines, fill);
    int tierCount = 0;
    // Rows count from 0, so a last member in row 4 asks for 5 tiers.
    for (const Member& member : members) tierCount = std::max(tierCount, member.cell.row + 1);
    _tiers.Show(*TechColumnUI, std::views::iota(0, tierCount),
                [](TechTreeItemColumnUI& tier, int) { tier.ResetFrame(); });
    // Captures copies, so the callback doesn't depend on the caller's arguments. The tables that
    // the lines point to are not copied and must stay alive.
    _tiers.WhenShown([=, this] { ShowMembers(members, lines, fill); });
}

void TreeUI::ShowMembers(const std::vector<Member>& members, const Lines& lines, const Fill& fill) {
    HOTFIX(ShowMembers, members, lines, fill);
    const auto tiers = _tiers.Shown<TechTreeItemColumnUI>();
    for (const Member& member : members)
        fill(member, tiers[std::size_t(member.cell.row)]->ShowItem(member.cell.column));
    ShowConnections(members, lines);

    for (const Member& member : members) {
        // A crossing line takes its state from its own member alone, unlike a middle stretch,
        // which needs both ends to shine.
        const FrameState state = member.isReached ? FrameState::Highlight : FrameState::Normal;
        const auto forCells = [&](const TreeLines::Crossed* crossed, auto show) {
            if (!crossed || !crossed->contains(member.id)) return;
            for (const int location : crossed->at(member.id)) {
                const TreeCell cell(location, member.cell.columns);
                (tiers[std::size_t(cell.row)]->*show)(cell.column, state);
            }
        };
        forCells(lines.horizontal, &TechTreeItemColumnUI::ShowHorizontalFrame);
        forCells(lines.vertical, &TechTreeItemColumnUI::ShowVerticalFrame);
    }
}

void TreeUI::ShowConnections(const std::vector<Member>& members, const Lines& lines) {
    HOTFIX(ShowConnections, members, lines);
    const auto tiers = _tiers.Shown<TechTreeItemColumnUI>();
    std::vector<TreeConnection::States> states(tiers.size());
    std::vector<TreeConnection::Links> links(states.size());
    // The first member gives the width for all. Without members there are no tiers, so front() is
    // not reached.
    for (auto& tier : states) tier.resize(std::size_t(members.front().cell.columns));
    for (const Member& member : members) {
        const auto tier = std::size_t(member.cell.row);
        states[tier][std::size_t(member.cell.column)] = member.isReached ? FrameState::Highlight : FrameState::Normal;
        // Links a place to itself, which draws the line below the member without a middle stretch.
        // If nobody stands there in the next tier, the lower stretch stays None.
        if (member.leadsStraightOn) links[tier].emplace_back(member.cell.column, member.cell.column);
        if (const auto* const joined = lines.childrenOf(member.id))
            for (const auto& [place, children] : *joined)
                for (const int child : children) links[tier].emplace_back(place, child);
    }
    // Links are stored by their upper tier but drawn by the lower one: tier 1 draws links[0], and
    // the topmost tier draws none.
    for (std::size_t tier = 1; tier < states.size(); ++tier)
        tiers[tier]->ShowConnection({states[tier - 1], states[tier], links[tier - 1]});
}

void TreeUI::ScrollTo(int tier) {
    HOTFIX(ScrollTo, tier);
    // The sizes and positions read below are right only after the layout has been brought up to
    // date.
    Engine::Service<Engine::Layout>().Update();
    const Engine::RectTransform& content = *scroll->content;
    const Engine::RectTransform& top =
        *_tiers.Shown<TechTreeItemColumnUI>().at(std::size_t(tier))->GetTransform().AsRect();
    // The distance from the top of the content down to the top of the tier.
    const float way = content.LocalRect().Max().y - (top.LocalPosition().y + top.LocalRect().Max().y);
    const float hidden = content.Height() - scroll->View().Height();
    // Position 1 is the top and 0 the bottom. With way 300 and hidden 400 the result is 0.25; a
    // way of 600 is capped and gives 0. A tree that fits the view is left alone, which also avoids
    // dividing by zero.
    if (hidden > 0) scroll->SetNormalizedPosition(Engine::Axis::Vertical, 1 - std::min(way / hidden, 1.0f));
}
