#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class BoardInfo;
class DeleteGuildBoardEvent;
class GuildBoardEvent;
class GuildBoardItemUI;

/// The public board of an alliance, on which anybody may write. It opens with a GuildBoardInitData.
class GuildBoardUI : public Utility::UI::UIRootHandler {
public:
    struct GuildBoardInitData : Engine::Data {
        explicit GuildBoardInitData(int guildID) : GuildID(guildID) {}
        int GuildID;
    };

    void OnStart() override;
    void OnShow() override;
    void OnReloaded() override;

    void OnInputMessage();
    void OnSendMessage();

    /// Whether new posts are followed: until the player scrolls up.
    bool IsScrollOnBottom() const;
    void ScrollToBottom();

private:
    void OnScroll(Engine::Vector2 position);
    void OnReceiveBoard(const GuildBoardEvent& event);
    void OnDeleteBoard(const DeleteGuildBoardEvent& event);
    void ShowBoard();
    void ShowInput();
    /// Marks the newest post of his own alliance's board as read.
    void NoteRead();

    Engine::Field<ListScrollRect> scrollRect{this, "ScrollRect", &GuildBoardUI::OnScroll};
    Engine::Field<GuildBoardItemUI> itemTemplate{this, "itemTemplate"};
    Engine::Field<Engine::InputField> MessageInput{this, "MessageInput", &GuildBoardUI::OnInputMessage};
    Engine::Field<Engine::Button> SendMessageButton{this, "SendMessageButton", &GuildBoardUI::OnSendMessage};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};

    RecordRows _rows{scrollRect};
    std::vector<std::shared_ptr<BoardInfo>> _boardList;
    int _guildID = 0;
    bool _firstOpen = true;  ///< no posts were shown yet
    bool _scrollRectBottom = false;
};
