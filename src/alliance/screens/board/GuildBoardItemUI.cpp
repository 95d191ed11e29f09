/*
 * Shows one post of an alliance's board: its text, writer, time and delete button. Init either
 * fills the whole row or, for a deleted post, puts a notice in place of the message and skips the
 * writer. The clicks read the post that Init stored, so Init must come before them. Deleting goes
 * through a question to ChatSystem; the row itself isn't changed by the request.
 */
#include "alliance/screens/board/GuildBoardItemUI.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/model/BoardInfo.h"
#include "alliance/screens/widgets/GuildLevelSwitcher.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/screens/profile/PlayerWindows.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/WireDate.h"
#include "social/chat/ChatSystem.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/time/HistoryTime.h"
#include "ui/windows/UIManager.h"
#include "views/players/PlayerPortraitIconUI.h"

using Localization::LocalizationManager;

ENGINE_COMPONENT(GuildBoardItemUI);

void GuildBoardItemUI::Init(int guildID, const std::shared_ptr<BoardInfo>& info) {
    HOTFIX(Init, guildID, info);
    _guildID = guildID;
    _info = info;
    InitTranslateContent(info);
    // A deleted post keeps its row. The notice is set after InitTranslateContent, so that it is
    // the last text written, and the early return leaves writer and time untouched; OnEmpty is
    // raised instead of OnShow.
    if (info->Board->isDelete) {
        Message->SetText(LocalizationManager::GetTextValueWithCurlyBrackets("{UI_GuildBoard_4}"));
        OnEmpty.Raise();
        return DeleteButton->SetActive(false);
    }
    ShowWriter();
    HistoryTime::Show(*Timer, Utility::Time::ServerTimeOf(info->Board->createTimeOffset));
    OnShow.Raise();
    DeleteButton->SetActive(MayDelete());
}

bool GuildBoardItemUI::MayDelete() const {
    HOTFIX(MayDelete);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Compares with the alliance that owns the board, not with the writer's. An officer can thus
    // delete a stranger's post on his own board, but nothing on another alliance's board.
    return guilds && guilds->GuildInfo() && guilds->GuildInfo()->GuildId == _guildID &&
           guilds->CheckPermission(EGuildAuthority::eGA_DeleteDiplomacyBoard);
}

void GuildBoardItemUI::ShowWriter() {
    HOTFIX(ShowWriter);
    const Wire::DiplomacyBoard& board = *_info->Board;
    // Exactly one of flag and portrait is shown. The flag needs both a record and an alliance id
    // above 0; otherwise the player's photo stands in.
    const bool hasFlag = board.guildFlag && board.guildFlag->packGuildId > 0;
    GuildFlagIcon->GetObject().SetActive(hasFlag);
    PlayerIcon->GetObject().SetActive(!hasFlag);
    if (hasFlag)
        GuildFlagIcon->SetFlagData(board.guildFlag);
    else
        PlayerIcon->ShowPhoto(board.playerPhoto);

    const auto* const player = GetSubsystem<PlayerSystem>();
    // The kingdom is passed on only if it differs from the player's own. For a player in kingdom
    // 12, a post from 12 gives 0 and a post from 15 gives 15. Without a PlayerSystem the number is
    // always passed.
    const bool isNear = player && player->PlayerPosition().Value().k == board.kingdomId;
    PlayerNameText->SetText(
        ORVUtility::NameWithKingdomAndGuild(isNear ? 0 : int(board.kingdomId), board.shortName, board.playerName));

    // Tested on the post's own alliance id, apart from the flag's. A writer with an alliance but
    // no flag record thus gets his portrait together with the level and position icons.
    const bool hasAlliance = board.packGuildId >= 1;
    GuildLevelSwitch->GetObject().SetActive(hasAlliance);
    GuildIconSwitch->GetObject().SetActive(hasAlliance);
    // The icons are hidden by now, and without an alliance there is no position to switch them to.
    if (!hasAlliance) return;
    GuildLevelSwitch->Switch(board.positionLevel);
    GuildIconSwitch->Switch(board.positionIconId);
}

void GuildBoardItemUI::OnClickName() {
    HOTFIX(OnClickName);
    if (!_info->Board->isDelete) PlayerWindows::ShowProfile(*this, _info->Board->playerName);
}

void GuildBoardItemUI::OnClickGuildFlag() {
    HOTFIX(OnClickGuildFlag);
    const Wire::DiplomacyBoard& board = *_info->Board;
    // An id below 1 means that the writer has no alliance, so there is no window to open.
    if (!board.isDelete && board.packGuildId >= 1)
        UIManager::Instance()->Show(UIName::GuildUI, Engine::MakeData(int(board.packGuildId)));
}

void GuildBoardItemUI::OnDeleteBoard() {
    HOTFIX(OnDeleteBoard);
    Utility::MessageBoxManager::Ask(
        {.content = "{UI_GuildBoard_2}", .onYes = {this, [this, boardId = int(_info->Board->boardId)] {
                                                       // By now the row may show another post.
                                                       DeleteBoard(boardId);
                                                   }}});
}

// Only sends the request. The board window marks the post as deleted when DeleteGuildBoardEvent
// comes, and the row is then drawn anew.
void GuildBoardItemUI::DeleteBoard(int boardId) {
    HOTFIX(DeleteBoard, boardId);
    if (auto* const chat = GetSubsystem<ChatSystem>()) chat->DeleteGuildBoard(boardId);
}
