#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/ScrollRect.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class AlienMailUI;
class BattleReportDetailUI;
class BattleReportEquipmentUI;
class BattleReportMailUI;
class BeScoutMailUI;
class GuildInviteUI;
class LanguageSwitcher;
class MailData;
class MailGroupInfo;
class ResourceMailUI;
class SceneObjectSwitch;
class ScoutMailUI;
class SystemMailContentUI;
class TransportMailUI;
namespace Engine {
class Text;
}
enum class ChatUIType;
enum class EMailType : std::int32_t;

/// Shows one group after another of those that it opens with, in a SystemMailUIInitData: a mail in the panel of its
/// type, or all mails of a stack. What is shown counts as read.
class SystemMailUI : public Utility::UI::UIRootHandler {
public:
    /// What the head tells.
    enum class State { Share = 0, TimeStamp = 1, None = 2 };

    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

    void OnClickForward();
    void OnClickBack();
    /// Keeps the group, or no longer.
    void OnClickCollect();
    /// A group that is kept stays.
    void OnClickDelete();
    void OnClickShareWorld();
    void OnClickShareGuild();
    void OnClickEmpty();

private:
    using Group = std::shared_ptr<MailGroupInfo>;
    using Groups = std::vector<Group>;

    /// Goes round at both ends.
    void ShowMailGroupIndex(int index);
    void InitMailGroup(const MailGroupInfo& group);
    /// What has come to the stack that is shown.
    void ShowNewMails();
    void InitMailData(const std::shared_ptr<MailData>& mail);
    void Init(EMailType type);
    static bool CanShare(EMailType type);
    void ShareToChat(ChatUIType type);
    Groups GetGroupList() const { return {_mailGroup}; }
    void OnCollectNotify();

    // The panels. One whose report is missing leaves the mail's text.
    void HidePanels();
    void ShowPanel(const Engine::Component& panel);
    void InitMailContent(const MailData& mail);
    void InitBattleReport(const MailData& mail);
    void InitGuildInvite(const std::shared_ptr<MailData>& mail);
    void InitScoutMail(const MailData& mail);
    void InitAlienMail(const MailData& mail);

    BoolInvokeEvent ShowCollectEvent{this, "ShowCollectEvent"};
    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};
    Engine::Field<Engine::SceneObject> Actions{this, "Actions"};
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<Engine::ScrollRect> ScrollRect{this, "ScrollRect"};
    Engine::Field<SystemMailContentUI> SystemMailContentTemplate{this, "SystemMailContentTemplate"};
    Engine::Field<BattleReportMailUI> BattleReportMailTemplate{this, "BattleReportMailTemplate"};
    Engine::Field<BattleReportDetailUI> BattleReportDetailTemplate{this, "BattleReportDetailTemplate"};
    Engine::Field<BattleReportEquipmentUI> BattleReportEquipmentTemplate{this, "BattleReportEquipmentTemplate"};
    Engine::Field<ScoutMailUI> ScoutMailTemplate{this, "ScoutMailTemplate"};
    Engine::Field<GuildInviteUI> GuildInviteTemplate{this, "GuildInviteTemplate"};
    Engine::Field<AlienMailUI> AlienMailTemplate{this, "AlienMailTemplate"};
    // The rows of stacks.
    Engine::Field<TransportMailUI> TransportTemplate{this, "TransportTemplate"};
    Engine::Field<ResourceMailUI> ResourceTemplate{this, "ResourceTemplate"};
    Engine::Field<BeScoutMailUI> BeScoutMailTemplate{this, "BeScoutMailTemplate"};
    Engine::Field<Engine::Button> ShareWorldButton{this, "ShareWorldButton", &SystemMailUI::OnClickShareWorld};
    Engine::Field<Engine::Button> ShareGuildButton{this, "ShareGuildButton", &SystemMailUI::OnClickShareGuild};
    Engine::Field<Engine::SceneObject> MailTitleObj{this, "MailTitleObj"};
    Engine::Field<LanguageSwitcher> MailTitleText{this, "MailTitleText"};
    Engine::Field<Engine::Text> LastSendTimeText{this, "LastSendTimeText"};
    Engine::Field<Engine::SceneObject> ArrowObj{this, "ArrowObj"};

    int _index = 0;
    Groups _mailGroupList;
    std::shared_ptr<MailData> _mailData;  ///< null for a stack
    Group _mailGroup;
    bool _collect = false;
    State _curState = State::TimeStamp;
    RecordRows _rows;
};
