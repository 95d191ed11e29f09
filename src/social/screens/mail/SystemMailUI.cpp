/*
 * Shows the mail groups of one window, one at a time, and sends the player's wishes about them on
 * as events. OnShow takes the list from the init data and ShowMailGroupIndex chooses a group; from
 * there the path splits into a stack of rows or the panel for a single mail. Both end in Init,
 * which sets the head and reports the group as read. _collect, _mailData and _curState are set
 * anew for each group before its panel is filled, and later steps rely on them.
 */
#include "social/screens/mail/SystemMailUI.h"

#include "alliance/screens/applications/GuildInviteUI.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Mail.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/chat/ChatSystem.h"
#include "social/chat/ChatUIInitData.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailGroupInfo.h"
#include "social/mail/SystemMailInitData.h"
#include "social/screens/mail/BeScoutMailUI.h"
#include "social/screens/mail/ResourceMailUI.h"
#include "social/screens/mail/ScoutMailUI.h"
#include "social/screens/mail/SystemMailContentUI.h"
#include "social/screens/reports/BattleReportDetailUI.h"
#include "social/screens/reports/BattleReportEquipmentUI.h"
#include "social/screens/reports/BattleReportMailUI.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/time/HistoryTime.h"
#include "ui/windows/UIManager.h"
#include "world/screens/aliens/AlienMailUI.h"
#include "world/screens/troops/TransportMailUI.h"

using Localization::LocalizationManager;

ENGINE_COMPONENT(SystemMailUI);

void SystemMailUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // A change of the keep mark only refreshes that mark, while new mails and a reconnect both
    // lead to a comparison of the rows with the group.
    RegisterListener<MailCollectNotifyEvent>(&SystemMailUI::OnCollectNotify);
    RegisterListener<MailNotifyEvent>(&SystemMailUI::ShowNewMails);
    RegisterListener<MailReconnectEvent>(&SystemMailUI::ShowNewMails);
}

void SystemMailUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<SystemMailUIInitData>(InitData());
    // ShowMailGroupIndex needs at least one group, so the window closes before it is reached with
    // an empty list or other init data.
    if (!data || data->MailGroupList.empty()) return DestroyUI();
    _mailGroupList = data->MailGroupList;
    ShowMailGroupIndex(data->Index);
    ArrowObj->SetActive(_mailGroupList.size() > 1);
}

void SystemMailUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    HidePanels();
    // The player may come back to it.
    if (const auto data = std::dynamic_pointer_cast<SystemMailUIInitData>(InitData())) data->Index = _index;
}

void SystemMailUI::OnClickEmpty() {
    HOTFIX(OnClickEmpty);
    DestroyUI();
}

// The groups.

void SystemMailUI::OnClickForward() {
    HOTFIX(OnClickForward);
    ShowMailGroupIndex(_index + 1);
}

void SystemMailUI::OnClickBack() {
    HOTFIX(OnClickBack);
    ShowMailGroupIndex(_index - 1);
}

void SystemMailUI::ShowMailGroupIndex(int index) {
    HOTFIX(ShowMailGroupIndex, index);
    const int count = int(_mailGroupList.size());
    // With three groups, index 3 becomes 0 and index -1 becomes 2.
    _index = index < 0 ? count - 1 : index >= count ? 0 : index;
    _mailGroup = _mailGroupList[std::size_t(_index)];
    _collect = _mailGroup->Collect();
    // Stays null for a stack or an empty group, so that ShareToChat cannot send the report of the
    // group before.
    _mailData = nullptr;
    // Has to be reset before a panel is filled: InitBattleReport sets another state, and the other
    // panels rely on this one.
    _curState = State::TimeStamp;
    HidePanels();
    // Only the heap types appear as a stack; of another group just the first mail is shown. A
    // group without mails still gets its head through Init, with the panels hidden.
    if (MailData::IsHeapMailType(_mailGroup->MailType))
        InitMailGroup(*_mailGroup);
    else if (!_mailGroup->MailList().empty())
        InitMailData(_mailGroup->MailList().front());
    else
        Init(_mailGroup->MailType);
    // The scroll view is shared by all groups, so the new one must not start where the last was
    // left, nor drift on with its movement.
    ScrollRect->StopMovement();
    ScrollRect->SetNormalizedPosition(Engine::Axis::Vertical, 1);
}

void SystemMailUI::ShowNewMails() {
    HOTFIX(ShowNewMails);
    // The listeners live as long as the window, so an event can come while it is hidden or before
    // a group is chosen. Single mails do not grow and need no refresh.
    if (!IsVisible() || !_mailGroup || !MailData::IsHeapMailType(_mailGroup->MailType)) return;
    // Rows are built anew only when their number differs from that of the mails. InitMailGroup
    // ends in Init, so the group is reported as read again, now with the mails that have just
    // come.
    if (_rows.Count() != std::ssize(_mailGroup->MailList())) InitMailGroup(*_mailGroup);
}

void SystemMailUI::InitMailGroup(const MailGroupInfo& group) {
    HOTFIX(InitMailGroup, group);
    switch (const auto& mails = group.MailList(); group.MailType) {
        using enum EMailType;
        case eMailType_ResourceReport:
            _rows.Add(*ResourceTemplate, mails, [](ResourceMailUI& row, const auto& mail) { row.Init(*mail); });
            break;
        case eMailType_ResourceTransportReport:
            _rows.Add(*TransportTemplate, mails, [](TransportMailUI& row, const auto& mail) { row.Init(*mail); });
            break;
        case eMailType_ScoutFailedReport:
            _rows.Add(*BeScoutMailTemplate, mails,
                      [](BeScoutMailUI& row, const auto& mail) { row.InitScoutFail(*mail); });
            break;
        // Each heap type not named above uses this row. A failed scouting shares its template, but
        // is filled through InitScoutFail.
        default:
            _rows.Add(*BeScoutMailTemplate, mails, [](BeScoutMailUI& row, const auto& mail) { row.Init(*mail); });
    }
    _rows.Show();
    MailTitleObj->SetActive(false);
    Init(group.MailType);
}

void SystemMailUI::InitMailData(const std::shared_ptr<MailData>& mail) {
    HOTFIX(InitMailData, mail);
    _mailData = mail;
    // CanShare goes by the type alone; whether there is a report to share is checked in
    // ShareToChat.
    for (const auto* const button : {&ShareWorldButton, &ShareGuildButton})
        (*button)->GetObject().SetActive(CanShare(mail->Type));
    switch (mail->Type) {
        using enum EMailType;
        case eMailType_BattleReport:
        case eMailType_NPCBattleReport:
        case eMailType_QuickBattleReport:
            InitBattleReport(*mail);
            break;
        case eMailType_ScoutReport:
            InitScoutMail(*mail);
            break;
        case eMailType_AlienReport:
            InitAlienMail(*mail);
            break;
        case eMailType_InviteGuild:
            InitGuildInvite(mail);
            break;
        default:
            InitMailContent(*mail);
    }
    // Read only after the switch, since InitBattleReport may have changed the state. A battle
    // report that is there hides the title line; one that is missing keeps it.
    MailTitleObj->SetActive(_curState == State::TimeStamp);
    MailTitleText->SetStringKey(mail->Title);
    Init(mail->Type);
}

// The last step for each group, because it reads the _curState that the panels have settled. It
// also needs _mailGroup, even when a mail gives the type.
void SystemMailUI::Init(EMailType type) {
    HOTFIX(Init, type);
    TitleText->SetStringKey(MailData::GetTitleText(type));
    HistoryTime::Show(*LastSendTimeText, _mailGroup->LastTime());
    StateSwitch->Switch(int(_curState));
    Actions->SetActive(_curState != State::None);  // a stranger's report lies in no mail box
    // Names the whole group, even when only its first mail is on the screen.
    SendEvent(MailReadGroupEvent::Allocate(_mailGroup));
    ShowCollectEvent.Raise(_collect);
}

// The panels.

void SystemMailUI::HidePanels() {
    HOTFIX(HidePanels);
    // The detail and equipment panels are not opened in this class but handed to
    // BattleReportMailTemplate, so they have to be closed here too when the group changes or the
    // window hides.
    const std::initializer_list<const Engine::Component*> panels{
        SystemMailContentTemplate.Get(),  BattleReportMailTemplate.Get(),
        BattleReportDetailTemplate.Get(), BattleReportEquipmentTemplate.Get(),
        ScoutMailTemplate.Get(),          GuildInviteTemplate.Get(),
        AlienMailTemplate.Get()};
    for (const Engine::Component* const panel : panels) panel->GetObject().SetActive(false);
    // Nothing is added before this call, so the rows of the last stack go away with the panels.
    _rows.Show();
}

void SystemMailUI::ShowPanel(const Engine::Component& panel) {
    HOTFIX(ShowPanel, panel);
    panel.GetObject().SetActive(true);
}

void SystemMailUI::InitMailContent(const MailData& mail) {
    HOTFIX(InitMailContent, mail);
    ShowPanel(*SystemMailContentTemplate);
    SystemMailContentTemplate->Init(mail);
}

void SystemMailUI::InitBattleReport(const MailData& mail) {
    HOTFIX(InitBattleReport, mail);
    const auto& report = mail.BattleReportData;
    // The text panel takes over, and its ShowExtras logs the missing report. The scout, alien and
    // guild panels fall back in the same way.
    if (!report) return InitMailContent(mail);
    // Must be settled before InitMailData goes on to the title and the head. With None, Init hides
    // the actions as well.
    _curState = report->IsOwner ? State::Share : State::None;
    ShowPanel(*BattleReportMailTemplate);
    BattleReportMailTemplate->Init(mail.ID, report, BattleReportDetailTemplate, BattleReportEquipmentTemplate,
                                   mail.Type == EMailType::eMailType_NPCBattleReport,
                                   mail.Type == EMailType::eMailType_QuickBattleReport, report->IsHideDefender);
}

void SystemMailUI::InitGuildInvite(const std::shared_ptr<MailData>& mail) {
    HOTFIX(InitGuildInvite, mail);
    if (!mail->InviteGuildData) return InitMailContent(*mail);
    ShowPanel(*GuildInviteTemplate);
    // The panel is given DestroyUI as a callback, so that it can close the whole window.
    GuildInviteTemplate->Init(mail, *mail->InviteGuildData, {this, &SystemMailUI::DestroyUI});
}

void SystemMailUI::InitScoutMail(const MailData& mail) {
    HOTFIX(InitScoutMail, mail);
    if (!mail.ScoutReportData) return InitMailContent(mail);
    ShowPanel(*ScoutMailTemplate);
    ScoutMailTemplate->Init(*mail.ScoutReportData);
}

void SystemMailUI::InitAlienMail(const MailData& mail) {
    HOTFIX(InitAlienMail, mail);
    if (!mail.AlienReportData) return InitMailContent(mail);
    ShowPanel(*AlienMailTemplate);
    AlienMailTemplate->Init(*mail.AlienReportData);
}

// What the player does with a group.

void SystemMailUI::OnClickCollect() {
    HOTFIX(OnClickCollect);
    // Only asks for the change. _collect keeps its value until OnCollectNotify reads the group
    // again, so the button shows what the group holds, not what was asked for.
    if (_collect)
        SendEvent(MailCancelCollectGroupEvent::Allocate(GetGroupList()));
    else
        SendEvent(MailCollectGroupListEvent::Allocate(GetGroupList()));
}

void SystemMailUI::OnCollectNotify() {
    HOTFIX(OnCollectNotify);
    // The listener is registered in OnCreated, before OnShow has chosen a group.
    if (!_mailGroup) return;
    _collect = _mailGroup->Collect();
    ShowCollectEvent.Raise(_collect);
}

void SystemMailUI::OnClickDelete() {
    HOTFIX(OnClickDelete);
    if (_collect) return;
    SendEvent(MailDeleteGroupListEvent::Allocate(GetGroupList()));
    DestroyUI();
}

bool SystemMailUI::CanShare(EMailType type) {
    HOTFIX_STATIC(SystemMailUI, CanShare, type);
    // An eMailType_NPCBattleReport has the same panel as these two, but no share buttons.
    return type == EMailType::eMailType_BattleReport || type == EMailType::eMailType_QuickBattleReport;
}

void SystemMailUI::OnClickShareWorld() {
    HOTFIX(OnClickShareWorld);
    ShareToChat(ChatUIType::World);
}

void SystemMailUI::OnClickShareGuild() {
    HOTFIX(OnClickShareGuild);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Without a guild system or a guild the click does nothing.
    if (guilds && guilds->IsJoinGuild()) ShareToChat(ChatUIType::Guild);
}

void SystemMailUI::ShareToChat(ChatUIType type) {
    HOTFIX(ShareToChat, type);
    auto* const chat = GetSubsystem<ChatSystem>();
    // A stack has no _mailData, and a mail may have come without its report.
    if (!chat || !_mailData || !_mailData->BattleReportData) return;
    const MailExtraData::BattleReportData& report = *_mailData->BattleReportData;
    const auto translate = [](const std::string& key) { return LocalizationManager::GetTextValue(key); };
    std::vector<std::string> parameters;
    // The battle is described for the report's owner; the parameters here and the key below get
    // the same name, so that they fit each other.
    report.GetBattleDescriptionParamList(report.OwnerName, translate, parameters);
    const auto data = std::make_shared<ChatUIInitData>(type, chat->ChatModelInst());
    data->RelatedContent = std::make_shared<ChatRelatedContent>(translate);
    // The sentence is translated and filled in before it goes to the chat, together with the ID of
    // the mail it tells of.
    data->RelatedContent->SetMailContent(
        LocalizationManager::GetTextValue(report.GetBattleDescription(report.OwnerName), parameters), _mailData->ID);
    Utility::UI::UIManager::Instance()->Show(UIName::ChatUI, data);
}
