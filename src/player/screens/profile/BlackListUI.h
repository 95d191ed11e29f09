/*
 * Declares the window of blocked players and its row, which holds on to its player's record for a
 * later click.
 */
#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class ListScrollRect;
class PlayerPortraitIconUI;

namespace Engine {
class Text;
}

/// One blocked player.
class BlackListItemUI : public Engine::Component {
public:
    void Init(const std::shared_ptr<Wire::BlackListInfo>& info);
    void OnClickUnlock();

private:
    Engine::Field<PlayerPortraitIconUI> PlayerIcon{this, "PlayerIcon"};
    Engine::Field<Engine::Text> PlayerNameText{this, "PlayerNameText"};

    // Shared, so the record stays valid for the click even if the chat system has dropped it
    // meanwhile.
    std::shared_ptr<Wire::BlackListInfo> _blackInfo;
};

/// The players who are blocked. A row goes when the server has answered.
class BlackListUI : public Utility::UI::UIRootHandler {
public:
    void OnStart() override;
    void OnShow() override;

private:
    // Only hands over the rows; the caller must follow with Show or Update.
    void AddPlayers();

    Engine::Field<BlackListItemUI> ListItemTemplate{this, "ListItemTemplate"};
    Engine::Field<ListScrollRect> ScrollRect{this, "ScrollRect"};
    Engine::Field<Engine::SceneObject> EmptyObj{this, "EmptyObj"};

    // Must stay below ScrollRect, since members are initialised in the order of their declaration.
    RecordRows _rows{ScrollRect};
};
