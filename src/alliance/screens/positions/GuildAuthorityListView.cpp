/*
 * Shows the alliance's positions as rows grouped under headings by level. UpdateListData collects
 * the rows and UpdateView puts them on the screen, so the two are called as a pair in that order.
 * While the view is shown, successful answers to add, delete and modify requests, notices of
 * changes and new member lists rebuild it; a refused request gives a hint instead.
 */
#include "alliance/screens/positions/GuildAuthorityListView.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/GuildAuthorityListItem.h"
#include "alliance/screens/positions/GuildPositionTitleListItem.h"
#include "app/CommonNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/GuildEvents.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GuildAuthorityListView);

void GuildAuthorityListView::OnShow() {
    HOTFIX(OnShow);
    UpdateListData();
    UpdateView();
    RegisterListener(&GuildAuthorityListView::OnAdded);
    RegisterListener(&GuildAuthorityListView::OnDeleted);
    RegisterListener(&GuildAuthorityListView::OnModified);
    RegisterListener(&GuildAuthorityListView::OnNotified);
    // The rows also show how many members hold a position, so a new member list changes them too.
    RegisterListener<GuildMemberListEvent>([this] {
        UpdateListData();
        UpdateView();
    });
}

void GuildAuthorityListView::OnHide() {
    HOTFIX(OnHide);
    // OnShow registers everything again. Until then the hidden list gives no hints and isn't
    // rebuilt.
    UnregisterAllEvent();
}

void GuildAuthorityListView::UpdateListData() {
    HOTFIX(UpdateListData);
    int level = 0;
    for (const auto& [id, position] : OwnAlliance::Members().GuildAuthority.GetAuthorityList()) {
        // A heading is added when the level differs from that of the position before. Levels 4, 4,
        // 3 give heading, row, row, heading, row. This needs a list grouped by level, or a level
        // would get a second heading.
        if (std::exchange(level, position->Level()) != position->Level())
            _listItemInfos.Add(*_titleItem, [info = position](GuildPositionTitleListItem& row) { row.Set(info); });
        // The row function keeps its own copy of the position, so it doesn't depend on the loop
        // variable.
        _listItemInfos.Add(*_authorityItem, [info = position](GuildAuthorityListItem& row) { row.Set(info); });
    }
}

void GuildAuthorityListView::UpdateView() {
    HOTFIX(UpdateView);
    _listItemInfos.Update();
}

void GuildAuthorityListView::ShowOutcome(EGuildResultPosition result, const char* successHint) {
    // A refused request has changed nothing, so the rows stay as they are.
    if (result != EGuildResultPosition::eGRP_Success) return ResponseExceptionProcess(result);
    HintManager::PushHintMessage(successHint);
    UpdateListData();
    UpdateView();
}

void GuildAuthorityListView::ResponseExceptionProcess(EGuildResultPosition result) {
    HOTFIX(ResponseExceptionProcess, result);
    using enum EGuildResultPosition;
    switch (result) {
        case eGRP_Unknown:
            return HintManager::PushHintMessage("UI_Guild_Feedback_17");
        case eGRP_NotJoinGuild:
            return HintManager::PushHintMessage("UI_Guild_GuildAuthorityPanel_5");
        case eGRP_PositionNotExist:
            return HintManager::PushHintMessage("UI_Guild_GuildAuthorityPanel_6");
        case eGRP_NoAuthority:
            return HintManager::PushHintMessage("UI_Guild_ManagerMemberPanel_3");
        case eGRP_AtLeastOne:
            return HintManager::PushHintMessage("UI_Guild_GuildAuthorityPanel_8");
        case eGRP_LevelInvalid:
            return HintManager::PushHintMessage("UI_Guild_GuildAuthorityPanel_7");
        // Other results pass without a hint.
        default:
            return;
    }
}

void GuildAuthorityListView::OnAdded(const AddPositionResponseEvent& event) {
    HOTFIX(OnAdded, event);
    ShowOutcome(event.Result, "UI_Guild_GuildAuthorityPanel_3");
}

void GuildAuthorityListView::OnDeleted(const DeletePositionResponseEvent& event) {
    HOTFIX(OnDeleted, event);
    ShowOutcome(event.Result, "UI_Guild_GuildAuthorityPanel_2");
}

void GuildAuthorityListView::OnModified(const ModifyPositionResponseEvent& event) {
    HOTFIX(OnModified, event);
    ShowOutcome(event.Result, "UI_Guild_GuildAuthorityPanel_4");
}

void GuildAuthorityListView::OnNotified(const AuthorityModifyNotifyEvent& event) {
    HOTFIX(OnNotified, event);
    using enum AuthorityModifyNotifyEvent::AuthorityEventType;
    if (event.EventType != Add && event.EventType != Delete && event.EventType != Edit) return;
    UpdateListData();
    UpdateView();
}
