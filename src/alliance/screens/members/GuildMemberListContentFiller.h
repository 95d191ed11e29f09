#pragma once

#include "alliance/screens/members/ItemListProducer.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class GuildLevelListItem;
class KickMemberResponseEvent;
class MemberListItem;

/// The members of an alliance below headings for the levels of their positions. All such lists fold the same levels.
class GuildMemberListContentFiller : public BaseComponent {
public:
    using OpenListType = GuildMemberUIInitData::OpenListType;

    /// Begins at the top.
    void SetData(int guildId, const GuildMemberInfo& memberInfo, OpenListType openListType);
    /// The list stays where it is.
    void UpdateData(int guildId, const GuildMemberInfo& memberInfo);
    void Clear();
    void RebuildView();
    void RefreshView();
    void ChangeExpandState(int level);

    void OnCreated() override;

private:
    void Classify(int guildId, const GuildMemberInfo& memberInfo);
    void AddRows();
    void OnRecvKickEvent(const KickMemberResponseEvent& event);

    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<GuildLevelListItem> LevelItemTemplate{this, "LevelItemTemplate"};
    Engine::Field<MemberListItem> MemberInfoItemTemplate{this, "MemberInfoItemTemplate"};
    RecordRows _rows{ListScrollRect};

    ItemListProducer _itemProducer;
    OpenListType _openListType = OpenListType::GuildManage;
};
