#pragma once

#include "alliance/screens/members/ItemListProducer.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class GuildMemberListContentFiller;
class GuildMemberListEvent;
class ManagerMemberPanel;

/// The members of an alliance, to manage them, to reinforce them or to send them resources; the kit's part is
/// `GuildMemberView`. The window around it calls OnShow and UnRegister.
class GuildMemberView : public BaseComponent {
public:
    void OnShow(const GuildMemberUIInitData& data);
    void Register();
    void UnRegister();
    void RequestGuildMemberVariation();

    /// What the button of a row does.
    void OnClickManager(const MemberItemData& data);

    void OnCreated() override;

private:
    void OnRecvMemberListEvent(const GuildMemberListEvent& event);
    void OnRecvMemberDataModifyEvent();
    void OpenReinforcement(const Wire::GuildMemberData& member);

    Engine::Field<GuildMemberListContentFiller> ContentFiller{this, "ContentFiller"};
    Engine::Field<ManagerMemberPanel> ManagerPanel{this, "ManagerPanel", Engine::Unset::StaysEmpty};
    /// Seconds after which the power and the kills of the own alliance's members are asked for again.
    Engine::Field<int> GuildVariationFrequency{this, "GuildVariationFrequency", 30};

    GuildMemberUIInitData::OpenListType _openType = GuildMemberUIInitData::OpenListType::GuildManage;
    int _guildId = 0;
    std::int32_t _scheduleId = 0;  ///< 0 for none
};
