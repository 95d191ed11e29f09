/*
 * Turns an alliance's members into rows, with a heading for each level and the member rows after
 * it. New data is classified by the producer, sorted with the shared set of levels, and then added
 * to the rows in order. Whether the rows are shown anew or updated in place depends on the caller.
 * Folding a level and removing a kicked member both end in the same update.
 */
#include "alliance/screens/members/GuildMemberListContentFiller.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/screens/members/GuildLevelListItem.h"
#include "alliance/screens/members/MemberListItem.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GuildMemberListContentFiller);

namespace {

/// Until the program ends.
struct ExpandedLevels {
    std::set<int> _expandStateDictionary;
};

// One set serves each list of this kind, so a level folded in one is folded in the next one
// opened.
std::set<int>& SharedExpandState() {
    return Engine::Service<ExpandedLevels>()._expandStateDictionary;
}

}  // namespace

void GuildMemberListContentFiller::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener(&GuildMemberListContentFiller::OnRecvKickEvent);
    constexpr float Minute = 60;
    Schedule(Minute, [this] { _rows.Refresh(); });  // they tell how long ago somebody was there
}

void GuildMemberListContentFiller::SetData(int guildId, const GuildMemberInfo& memberInfo, OpenListType openListType) {
    HOTFIX(SetData, guildId, memberInfo, openListType);
    _openListType = openListType;
    Classify(guildId, memberInfo);
    RebuildView();
}

void GuildMemberListContentFiller::UpdateData(int guildId, const GuildMemberInfo& memberInfo) {
    HOTFIX(UpdateData, guildId, memberInfo);
    Classify(guildId, memberInfo);
    RefreshView();
}

void GuildMemberListContentFiller::Classify(int guildId, const GuildMemberInfo& memberInfo) {
    // Set anew with each delivery of data, because OnRecvKickEvent relies on it.
    _itemProducer.IsInGuild = OwnAlliance::Is(guildId);
    _itemProducer.ClassifyItemData(memberInfo);
}

void GuildMemberListContentFiller::Clear() {
    HOTFIX(Clear);
    _itemProducer.Clear();
    _rows.Show();
}

void GuildMemberListContentFiller::AddRows() {
    _itemProducer.SortItemList(SharedExpandState(), _openListType);
    std::vector<MemberItemData> members;
    // Adds the members gathered so far as one block. Called before each heading and once at the
    // end, it keeps the order: heading, two members, heading, one member become a heading, a block
    // of 2, a heading and a block of 1.
    const auto addMembers = [&] {
        // The exchange leaves the vector empty for the next heading. A heading with no members
        // after it adds no block.
        if (!members.empty()) _rows.Add(*MemberInfoItemTemplate, std::exchange(members, {}), &MemberListItem::SetData);
    };
    for (const MemberItemData& item : _itemProducer.Items()) {
        if (item.ItemType == GuildMemberItemType::Member) {
            members.push_back(item);
            continue;
        }
        addMembers();
        // The item is captured by copy, so the row doesn't depend on the producer's list staying
        // unchanged.
        _rows.Add(*LevelItemTemplate, [item](GuildLevelListItem& row) { row.SetData(item); });
    }
    addMembers();
}

void GuildMemberListContentFiller::RebuildView() {
    HOTFIX(RebuildView);
    AddRows();
    _rows.Show();
}

void GuildMemberListContentFiller::RefreshView() {
    HOTFIX(RefreshView);
    AddRows();
    _rows.Update();
}

void GuildMemberListContentFiller::ChangeExpandState(int level) {
    HOTFIX(ChangeExpandState, level);
    // Erasing gives 0 when the level wasn't in the set, and then it is put in. Two calls for the
    // same level therefore restore the first state.
    if (SharedExpandState().erase(level) == 0) SharedExpandState().insert(level);
    RefreshView();
}

void GuildMemberListContentFiller::OnRecvKickEvent(const KickMemberResponseEvent& event) {
    HOTFIX(OnRecvKickEvent, event);
    // Kicks concern the player's own alliance, so a list of another one ignores them.
    if (event.KickResult != EGuildResultSetMember::eGRSM_Success || !_itemProducer.IsInGuild) return;
    _itemProducer.DeleteMember(event.PlayerId);
    RefreshView();
}
