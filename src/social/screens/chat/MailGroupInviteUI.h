/*
 * Declares the window with the data it opens with and the three name lists it works on. Open wraps
 * the data, OnShow and OnReloaded pass it to Init, and the public handlers change the selection or
 * end the window.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class LanguageSwitcher;
class MailGroupPlayer;

namespace Engine {
class Button;
class Image;
class RectTransform;
class Text;
}  // namespace Engine

/// Invites members of the player's alliance to a group thread, or begins a new one with them.
class MailGroupInviteUI : public Utility::UI::UIRootHandler {
public:
    using Names = std::vector<std::string>;
    // Travels as the window's init data and is read again on a reload, so it describes the thread
    // as it was at opening.
    struct MailGroupInviteInitData : Engine::Data {
        MailGroupInviteInitData(std::string groupID, std::optional<Names> inGroupNameList, bool createGroup)
            : GroupID(std::move(groupID)), InGroupNameList(std::move(inGroupNameList)), CreateGroup(createGroup) {}

        std::string GroupID;                   ///< empty for a new thread
        std::optional<Names> InGroupNameList;  ///< who is in it
        // Decides what confirming does: true opens a chat with the selected, false sends them as
        // an invite to GroupID.
        bool CreateGroup;
    };

    /// Opens the window, or tells a player without an alliance that he needs one.
    static void Open(const MailGroupInviteInitData& data);

    void OnShow() override;
    void OnReloaded() override;

    // The rows call this with their new state, after they have changed their own mark.
    void SelectPlayer(const std::string& name, bool select);
    void OnSelectAllClick();
    void OnConfirmClick();
    void OnLeaveClick();
    void OnCloseClick();

private:
    // Also runs on a reload, so it must not assume an empty selection.
    void Init(const MailGroupInviteInitData& data);
    void FindCandidates();
    void RefreshSelectPlayerCount();
    bool IsSelectAll() const;
    void BeginThread();

    Engine::Field<Engine::Text> SelectCountText{this, "SelectCountText"};
    Engine::Field<Engine::RectTransform> UpperPanel{this, "UpperPanel"};
    Engine::Field<Engine::RectTransform> LowerPanel{this, "LowerPanel"};
    Engine::Field<LanguageSwitcher> GroupPlayerCount{this, "GroupPlayerCount"};
    // The row that is handed to the list of members when it is shown, as SelectPlayerObj is for
    // the candidates.
    Engine::Field<MailGroupPlayer> GroupPlayerObj{this, "GroupPlayerObj"};
    Engine::FieldList<Engine::SceneObject> GroupPlayerHideObj{this, "GroupPlayerHideObj"};
    Engine::Field<MailGroupPlayer> SelectPlayerObj{this, "SelectPlayerObj"};
    Engine::FieldList<Engine::SceneObject> SelectPlayerHideObj{this, "SelectPlayerHideObj"};
    Engine::Field<Engine::Button> SelectAllButton{this, "SelectAllButton"};
    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton"};
    Engine::Field<Engine::Image> SelectAllIcon{this, "SelectAllIcon"};

    RecordRows _groupPlayerUIList, _selectPlayerUIList;
    // Empty for a new thread; OnLeaveClick then does nothing.
    std::string _mailGroupID;
    Names _inGroupNameList;
    // Alliance members without the player and without those in _inGroupNameList, rebuilt by each
    // Init.
    Names _canSelectNameList;
    // Always a part of _canSelectNameList without repeats, in the order of selection. Whoever
    // changes it calls RefreshSelectPlayerCount afterwards.
    Names _selectPlayerNameList;
    bool _createGroup = false;
};
