/*
 * Fills and serves one row of the chat that another player wrote. Init binds the row to its line,
 * and the click handlers read that line later through _chatData. A click on the text first tries
 * ShowRelated and falls back to the toolbar. Writing to the input field goes out as events, which
 * the chat window picks up. ShowRelated and LeaveWindow are static, so that rows of other classes
 * can follow links in the same way.
 */
#include "social/screens/chat/ChatMessageUI.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "player/screens/profile/PlayerWindows.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipShareInitData.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/mail/MailGroupInfo.h"
#include "social/mail/SystemMailInitData.h"
#include "social/screens/chat/ChatToolbarUI.h"
#include "social/screens/chat/EmojiText.h"
#include "tables/ships/ShipSettings.h"
#include "ui/buttons/LongTouchEvent.h"
#include "ui/hints/HintManager.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/HistoryTime.h"
#include "views/players/PlayerPortraitIconUI.h"
#include "world/WorldSceneUtility.h"

ENGINE_COMPONENT(ChatMessageUI);

namespace {

// Checks a link before anything is opened for it. A tile counts from 0 up to KingdomLength - 1 on
// both axes, a ship must be in the settings table, and a replay must carry its report. Other kinds
// pass.
bool LeadsSomewhere(const ChatRelatedContent& link) {
    const auto isOnMap = [](int tile) { return tile >= 0 && tile < KingdomLength; };
    if (link.ChatType == EChatType::ePOSITION) return isOnMap(link.X) && isOnMap(link.Y);
    if (link.ChatType == EChatType::eSHIP) return TableManager::ShipSettings::Get(link.ShipID);
    return link.ChatType != EChatType::eBATTLE_REPLAY || link.BattleReportData;
}

}  // namespace

void ChatMessageUI::Init(UIName mainUIName, const std::shared_ptr<ChatData>& chatData) {
    HOTFIX(Init, mainUIName, chatData);
    _mainUIName = mainUIName;
    _chatData = chatData;
    PlayerNameText->SetText(ORVUtility::NameWithGuildName(chatData->GuildShortName, chatData->Name));
    InitTranslateContent(chatData);
    HistoryTime::Show(*Timer, chatData->Time);
    HeadIcon->ShowPhoto(chatData->Photo);
    // The handler reads _chatData when the touch comes, so it tags the writer of the line shown at
    // that time. The flag then tells OnClickHead to swallow the click that ends the long touch.
    HeadIconTouchEvent->OnEvent = {this, [this] {
                                       OnTagPlayer(*_chatData);
                                       PassHeadInfoDialog = true;
                                   }};
    // A long touch may end without a click on the portrait. Were the flag left set, the next real
    // click would be lost.
    HeadIconTouchEvent->OnFingerUp = {this, [this] { PassHeadInfoDialog = false; }};
}

// A row without a MainCanvas counts as usable.
bool ChatMessageUI::IsUsable() const {
    HOTFIX(IsUsable);
    return !MainCanvas || MainCanvas->IsEnabled();
}

// The writer.

void ChatMessageUI::OnClickHead() {
    HOTFIX(OnClickHead);
    // The flag is taken and cleared in one step, so it swallows a single click. While the list is
    // not usable, the flag is not touched.
    if (!IsUsable() || std::exchange(PassHeadInfoDialog, false)) return;
    PlayerWindows::ShowProfile(*this, _chatData->Name, {this, &ChatMessageUI::CloseMainUI});
}

// ChatUI replaces the whole text of its input field with this, whereas OnCopyMessage adds to what
// is there.
void ChatMessageUI::OnTagPlayer(const ChatData& line) {
    HOTFIX_STATIC(ChatMessageUI, OnTagPlayer, line);
    SendEvent(ChatSetInputEvent::Allocate(Core::Format("@{0} ", line.Name)));
}

// The text.

void ChatMessageUI::OnClickContent() {
    HOTFIX(OnClickContent);
    if (!IsUsable()) return;
    // ShowRelated also answers true for a dead link, which has had its hint by then, so the
    // toolbar is left to lines without a link.
    if (ShowRelated(_chatData->RelatedContent, {this, &ChatMessageUI::CloseMainUI}) || !Toolbar) return;
    // This row may soon show another line.
    Toolbar->Init(*ContentTransform, {Toolbar.Get(), [line = _chatData] { OnCopyMessage(*line); }},
                  {Toolbar.Get(), [line = _chatData] { OnTagPlayer(*line); }}, false);
    // Shown after Init, which has placed it and given its buttons their actions.
    Toolbar->Show();
}

void ChatMessageUI::OnCopyMessage(const ChatData& line) {
    HOTFIX_STATIC(ChatMessageUI, OnCopyMessage, line);
    SendEvent(ChatCopyInputEvent::Allocate(line.Content));
}

void ChatMessageUI::OnClickLink(const std::string& link) {
    HOTFIX(OnClickLink, link);
    Debug::Log(link);
}

// The answer says whether the line has a link, not whether it could be opened. The two cases that
// open a window pass onComplete on; a position on the map and a dead link never call it.
bool ChatMessageUI::ShowRelated(const std::shared_ptr<ChatRelatedContent>& relatedContent, const OnOpened& onComplete) {
    HOTFIX_STATIC(ChatMessageUI, ShowRelated, relatedContent, onComplete);
    if (!relatedContent || relatedContent->ChatType == EChatType::eNORMAL) return false;
    UIManager& windows = *UIManager::Instance();
    if (!LeadsSomewhere(*relatedContent)) {
        HintManager::PushHintMessage("{UI_Chat_DeadLink}");
    } else if (relatedContent->ChatType == EChatType::ePOSITION) {
        windows.DestroyAllBacktrack();
        WorldSceneUtility::MoveCameraToWorldScenePosition(relatedContent->ToPosition(), relatedContent->Size);
    } else if (relatedContent->ChatType == EChatType::eSHIP) {
        windows.Show(UIName::ShipShareUI,
                     std::make_shared<ShipShareInitData>(relatedContent->ShipID, relatedContent->ShipEquipmentList),
                     onComplete);
    } else if (relatedContent->ChatType == EChatType::eBATTLE_REPLAY) {
        // The mail window takes a list and an index, so the single report goes in as a list of
        // one, at index 0.
        const std::vector report{MailGroupInfo::CreateBattleReport(relatedContent->BattleReportData)};
        // It may lie open below the chat, and an open window takes no other report.
        windows.DestroyUI(UIName::SystemMailUI);
        windows.Show(UIName::SystemMailUI, std::make_shared<SystemMailUIInitData>(0, report), onComplete);
    }
    return true;
}

void ChatMessageUI::CloseMainUI() {
    HOTFIX(CloseMainUI);
    LeaveWindow(_mainUIName);
}

void ChatMessageUI::LeaveWindow(UIName mainUIName) {
    HOTFIX_STATIC(ChatMessageUI, LeaveWindow, mainUIName);
    // ChatUI is kept for the way back, while another window that holds such rows is just hidden.
    if (mainUIName == UIName::ChatUI) return UIManager::Instance()->HideAndAddToBacktrack(mainUIName);
    UIManager::Instance()->Hide(mainUIName);
}
