/*
 * Shows the posts of one alliance's board and lets the player write on it. OnShow sets _guildID,
 * on which everything else depends: the request for posts, the check of answers, the draft and the
 * sending. An answer replaces _boardList as a whole, and ShowBoard then either follows the newest
 * post or keeps the player's place. The text field is mirrored in a draft that ChatSystem keeps
 * for each board.
 */
#include "alliance/screens/board/GuildBoardUI.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/model/BoardInfo.h"
#include "alliance/screens/board/GuildBoardItemUI.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "protocol/messages/Alliance.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatSystem.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GuildBoardUI);

namespace {

// Some slack for the scroll position: 0.005 still counts as the bottom, 0.2 does not.
constexpr float BottomOfBoard = 0.01f;

}  // namespace

void GuildBoardUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    RegisterListener(&GuildBoardUI::OnReceiveBoard);
    RegisterListener(&GuildBoardUI::OnDeleteBoard);
    RegisterListener<TextReturnedEvent>([this] {
        if (IsVisible()) ShowInput();
    });
}

void GuildBoardUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<GuildBoardInitData>(InitData());
    // Opened without data, the window keeps its board and merely stores the text and updates the
    // send button.
    if (!data) return OnInputMessage();
    _firstOpen = true;
    // The new id is stored and the old one compared in one step. Going from board 7 to board 9
    // empties the list at once, so that no posts of 7 appear under 9; opening 7 again keeps its
    // posts until the answer comes.
    if (std::exchange(_guildID, data->GuildID) != data->GuildID) {
        _boardList.clear();
        ShowBoard();
    }
    // Must follow the change of _guildID, or the draft of the previous board would be shown.
    ShowInput();
    OnReloaded();
}

void GuildBoardUI::OnReloaded() {
    HOTFIX(OnReloaded);
    if (auto* const chat = GetSubsystem<ChatSystem>()) chat->GetGuildBoard(_guildID);
}

// The posts.

void GuildBoardUI::ShowBoard() {
    HOTFIX(ShowBoard);
    NothingObj->SetActive(_boardList.empty());
    // The id is copied into the lambda, so the rows don't depend on a later change of _guildID.
    _rows.Add(*itemTemplate, _boardList,
              [guildID = _guildID](GuildBoardItemUI& row, const auto& info) { row.Init(guildID, info); });
    // A player who has scrolled up to read keeps his place when posts arrive. On first opening, or
    // at the bottom, the list is shown anew and scrolled down once the rows are there.
    if (!_firstOpen && !IsScrollOnBottom()) return _rows.Update();
    _rows.Show();
    _rows.WhenShown([this] { ScrollToBottom(); });
}

void GuildBoardUI::OnReceiveBoard(const GuildBoardEvent& event) {
    HOTFIX(OnReceiveBoard, event);
    // An id of 0 is accepted for whichever board is open; any other must match, as a late answer
    // may belong to a board left since.
    if (event.GuildID != 0 && event.GuildID != _guildID) return;
    _boardList.clear();
    for (const auto& board : event.BoardList) _boardList.emplace_back(std::make_shared<BoardInfo>())->Board = board;
    ShowBoard();
    NoteRead();
    // Cleared after ShowBoard, which reads it to decide whether to scroll down.
    _firstOpen = false;
}

void GuildBoardUI::NoteRead() {
    HOTFIX(NoteRead);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    auto* const chat = GetSubsystem<ChatSystem>();
    if (!chat || !guilds || !guilds->GuildInfo() || guilds->GuildInfo()->GuildId != _guildID || _boardList.empty())
        return;
    // The last post in the list is the one reported, so this relies on the posts coming oldest
    // first. An empty list has returned above, which makes back() valid.
    chat->ReadGuildBoard(_boardList.back()->Board->boardId);
}

void GuildBoardUI::OnDeleteBoard(const DeleteGuildBoardEvent& event) {
    HOTFIX(OnDeleteBoard, event);
    const auto post =
        std::ranges::find_if(_boardList, [&event](const auto& info) { return info->Board->boardId == event.BoardID; });
    // The post may be absent from the list held now; then there is nothing to mark. A found post
    // is flagged and not erased, so the other posts keep their index.
    if (post == _boardList.end()) return;
    (*post)->Board->isDelete = true;
    _rows.Refresh();
}

bool GuildBoardUI::IsScrollOnBottom() const {
    HOTFIX(IsScrollOnBottom);
    // The flag counts as well as the position: after ScrollToBottom the board is treated as being
    // at the bottom until OnScroll reports a place above it.
    return _scrollRectBottom || scrollRect->NormalizedPosition(Engine::Axis::Vertical) <= BottomOfBoard;
}

void GuildBoardUI::ScrollToBottom() {
    HOTFIX(ScrollToBottom);
    // Indexes start at 0, so with 20 posts the target is 19. The test keeps an empty list from
    // giving -1.
    if (!_boardList.empty()) scrollRect->GoToListItem(int(_boardList.size()) - 1);
    _scrollRectBottom = true;
}

void GuildBoardUI::OnScroll(Engine::Vector2 position) {
    HOTFIX(OnScroll, position);
    // Only leaves the bottom. Coming back down needs no flag, since IsScrollOnBottom also looks at
    // the position.
    if (position.y > BottomOfBoard) _scrollRectBottom = false;
}

// Writing.

void GuildBoardUI::OnInputMessage() {
    HOTFIX(OnInputMessage);
    // Every change goes into the draft of the current board, so the text is still there when the
    // player returns to it.
    if (auto* const chat = GetSubsystem<ChatSystem>()) chat->DraftForBoard(_guildID).Write(MessageInput->GetText());
    SendMessageButton->SetInteractable(!MessageInput->GetText().empty());
}

void GuildBoardUI::ShowInput() {
    HOTFIX(ShowInput);
    auto* const chat = GetSubsystem<ChatSystem>();
    const std::string text = chat ? chat->DraftForBoard(_guildID).Show(MessageInput->characterLimit) : "";
    // Setting the text only when it differs leaves the cursor alone while the field already holds
    // the draft.
    if (text != MessageInput->GetText()) {
        MessageInput->SetText(text);
        MessageInput->MoveTextEnd(false);
    }
    OnInputMessage();
}

void GuildBoardUI::OnSendMessage() {
    HOTFIX(OnSendMessage);
    const std::string message = MessageInput->GetText();
    auto* const chat = GetSubsystem<ChatSystem>();
    // Without a connection nothing is sent and the text stays in the field.
    if (message.empty() || !chat || !chat->IsConnected()) return;
    // Forbidden words are processed before sending, so what is posted may differ from what was
    // typed.
    chat->SendGuildBoard(_guildID, ForbiddenKeyHandler::ProcessIllegalWord(message));
    MessageInput->SetText("");
    ShowInput();
}
