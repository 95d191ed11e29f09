#pragma once

#include <memory>

#include "views/language/TranslateContent.h"

class BoardInfo;
class GuildFlagMixer;
class GuildLevelSwitcher;
class PlayerPortraitIconUI;
class SpriteSwitcher;

/// A post on an alliance's board, with its writer's alliance and his position there.
class GuildBoardItemUI : public TranslateContent {
public:
    /// The alliance is the one whose board it is.
    void Init(int guildID, const std::shared_ptr<BoardInfo>& info);

    void OnClickName();
    void OnClickGuildFlag();
    /// Asks first.
    void OnDeleteBoard();
    void DeleteBoard(int boardId);

private:
    bool MayDelete() const;
    void ShowWriter();

    Engine::Field<GuildFlagMixer> GuildFlagIcon{this, "GuildFlagIcon"};
    Engine::Field<PlayerPortraitIconUI> PlayerIcon{this, "PlayerIcon"};
    Engine::Field<Engine::Text> PlayerNameText{this, "PlayerNameText"};
    Engine::Field<GuildLevelSwitcher> GuildLevelSwitch{this, "GuildLevelSwitch"};
    Engine::Field<SpriteSwitcher> GuildIconSwitch{this, "GuildIconSwitch"};
    Engine::Field<Engine::Text> Message{this, "Message"};
    Engine::Field<Engine::Text> Timer{this, "Timer"};
    Engine::Field<Engine::SceneObject> DeleteButton{this, "DeleteButton"};
    Engine::Event<> OnShow{this, "OnShow"};
    Engine::Event<> OnEmpty{this, "OnEmpty"};  ///< the post was deleted

    int _guildID = 0;
    std::shared_ptr<BoardInfo> _info;
};
