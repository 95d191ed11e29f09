#pragma once

#include <memory>
#include <string>
#include <vector>

#include "player/system/PlayerRecords.h"
#include "ui/windows/UIRootHandler.h"

class GuildLevelSwitcher;
class LanguageSwitcher;
class PlayerAbilityListUI;
class PlayerAccountPanel;
class PlayerPortraitIconUI;
class PlayerSystem;
class SceneObjectSwitch;
class SpriteSwitcher;
class ThirdPartySelectPanel;

namespace Engine {
class Button;
class Image;
class Text;
class Toggle;
}  // namespace Engine

/// The profile of the player or of another one: a page of details with what can be done, and a page of abilities.
class PlayerInfoUI : public Utility::UI::UIRootHandler {
public:
    struct PlayerInfoInitData : Engine::Data {
        using Info = std::shared_ptr<PlayerMiniInfo>;

        /// Without a profile a blank one is shown.
        PlayerInfoInitData(Info playerInfo, bool sendRequest, bool self)
            : SelfInfo(self),
              PlayerInfo(playerInfo ? std::move(playerInfo) : std::make_shared<PlayerMiniInfo>()),
              PlayerName(PlayerInfo->name),
              IsSendRequest(sendRequest) {}
        void UpdatePlayerInfo(Info playerInfo) { PlayerInfo = std::move(playerInfo); }

        bool SelfInfo;  ///< the player's own, which follows his values
        Info PlayerInfo;
        std::string PlayerName;
        bool IsSendRequest;  ///< asks the server for a fresh profile
        int PageIndex = 0;   ///< 0 details, 1 abilities
    };

    void OnCreated() override;
    void OnShow() override;
    void OnReloaded() override;
    void OnHide() override;

    void OnToggleDetail(bool active);
    void OnToggleInfo(bool active);

    // Of the player's own profile.
    void OnClickHead();
    void OnClickAddExp();
    void OnClickChangeName();
    void OnClickAccount();
    void OnClickSetting();
    void OnClickTalent();
    void OnClickRanking();

    // Of another player's.
    void OnClickGuild();
    void OnClickInvite();
    void OnClickMail();
    void OnClickTransport();
    void OnClickReinforce();
    void OnClickGift();
    void OnClickBlackList();

private:
    /// The places in `Buttons` and `ButtonTexts`.
    enum Action {
        Rename,
        Account,
        Settings,
        Alliance,
        Invite,
        Mail,
        Transport,
        Reinforce,
        Gift,
        Block,
        Talents,
        Rankings
    };
    using EndAction = void (PlayerInfoUI::*)();

    Engine::Routine RefreshInfo(EndAction endAction);
    void OnRecvSelfInfo();
    void OnRecvPlayerInfo();
    void ShowSelf();
    void FollowPlayer();
    void ShowSelfName();
    void ShowSelfFigures();
    void ShowSelfProgress();
    void ShowPosition(bool hasAlliance, int level, int iconId);
    void ShowInvited(bool isInvited);
    void ShowBlockLabel(bool isBlocked);
    void ShowButton(Action action, bool isShown);
    void LoadUserProfile(int attempt);
    void ShowAccountPanel();
    /// Throws while there is none.
    static PlayerSystem& Player();
    /// Whether there is a level above the player's.
    static bool CanRise();
    bool IsOwnName() const;
    bool IsBlocked() const;
    /// Null for one who is not in the player's alliance.
    std::shared_ptr<Wire::GuildMemberData> Member() const;

    Engine::FieldList<Engine::Toggle> Toggles{this, "Toggles"};
    Engine::Field<GuildLevelSwitcher> GuildLevel{this, "GuildLevel"};
    Engine::Field<SpriteSwitcher> GuildIcon{this, "GuildIcon"};
    Engine::Field<Engine::Text> PlayerName{this, "PlayerName"};
    Engine::Field<PlayerPortraitIconUI> PortraitIcon{this, "PortraitIcon"};
    Engine::Field<Engine::Text> VIP{this, "VIP"};
    Engine::Field<Engine::Text> Power{this, "Power"};
    Engine::Field<Engine::Text> KillCount{this, "KillCount"};
    Engine::Field<Engine::Text> CapitalLevel{this, "CapitalLevel"};
    Engine::Field<Engine::Image> EXPBar{this, "EXPBar"};
    Engine::Field<LanguageSwitcher> EXPText{this, "EXPText"};
    Engine::Field<Engine::Button> EXPButton{this, "EXPButton"};
    Engine::Field<Engine::SceneObject> DetailObj{this, "DetailObj"};
    Engine::Field<PlayerAbilityListUI> AbilityList{this, "AbilityList"};
    Engine::Field<SceneObjectSwitch> SwtichObj{this, "SwtichObj"};  ///< 0 the player's own, 1 another's
    Engine::FieldList<Engine::Button> Buttons{this, "Buttons"};
    Engine::FieldList<LanguageSwitcher> ButtonTexts{this, "ButtonTexts"};
    Engine::Field<PlayerAccountPanel> _playerAccountPanel{this, "_playerAccountPanel"};
    Engine::Field<ThirdPartySelectPanel> _thirdPartySelectPanel{this, "_thirdPartySelectPanel"};

    std::shared_ptr<PlayerInfoInitData> _playerInfoInitData;
    std::vector<Counted<EventListener>> _playerListeners;  ///< of the player's values, while his profile is shown
    Engine::RoutineHandle _refreshTask;
    std::string _guildShortName;
    int _guildID = 0;
};
