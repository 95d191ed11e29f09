// What the profile shows. PlayerInfoUIActions.cpp has what its buttons do.

#include "player/screens/profile/PlayerInfoUI.h"

#include "account/screens/binding/ThirdPartySelectPanel.h"
#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/widgets/GuildLevelSwitcher.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "player/screens/abilities/PlayerAbilityListUI.h"
#include "player/screens/profile/PlayerAccountPanel.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "social/chat/ChatEvents.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "views/players/PlayerPortraitIconUI.h"

using ORVUtility::ConvertIntToStringWithCommas;

ENGINE_COMPONENT(PlayerInfoUI);

void PlayerInfoUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // An invitation locks its button as soon as it is sent. Success and "already invited" keep the
    // lock; any other result gives the button back for another try.
    RegisterListener<InvitePlayerResponseEvent>([this](const InvitePlayerResponseEvent& event) {
        using enum EGuildResultInvite;
        if (event.InviteResult != eGRI_Success && event.InviteResult != eGRI_Invited) ShowInvited(false);
    });
    RegisterListener<LevelGuildEvent>(&PlayerInfoUI::OnReloaded);
    RegisterListener<ChatBlackListRefreshEvent>([this] {
        // The block list can change before the window has been given a player, and IsBlocked
        // dereferences the data.
        if (_playerInfoInitData) ShowBlockLabel(IsBlocked());
    });
}

void PlayerInfoUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _playerAccountPanel->GetObject().SetActive(false);
    _thirdPartySelectPanel->GetObject().SetActive(false);
    PlayerInfoInitData& data = Engine::TakeData<PlayerInfoInitData>(InitData());
    // This pointer shares ownership of the init data but points at its typed form, so the data
    // stays alive while the window or a running refresh holds it.
    _playerInfoInitData = {InitData(), &data};
    // The profile that the opener had may be older than the player's name.
    if (data.SelfInfo) data.PlayerName = Player().PlayerName().Value();

    // Any index but 1 falls back to the details page.
    Engine::Toggle& page = *Toggles[data.PageIndex == 1 ? 1 : 0];
    // Setting a toggle that is already on need not report a change, so the abilities are filled by
    // hand here; otherwise they could still be those of the player shown before.
    if (page.IsOn() && data.PageIndex == 1) OnToggleInfo(true);
    page.SetOn(true);

    OnReloaded();
}

// Draws in two steps: the player's own values are at hand and appear at once, then RefreshInfo
// brings the profile and ends in the handler that fits whose name it is. OnShow and a change of
// the alliance's level both come through here.
void PlayerInfoUI::OnReloaded() {
    HOTFIX(OnReloaded);
    if (!IsVisible()) return;  // it asks anew when it comes back
    ShowInvited(false);
    if (IsOwnName()) ShowSelf();
    // The earlier refresh is stopped first, so that two of them do not draw in turn.
    _refreshTask.Stop();
    _refreshTask =
        StartRoutine(RefreshInfo(IsOwnName() ? &PlayerInfoUI::OnRecvSelfInfo : &PlayerInfoUI::OnRecvPlayerInfo));
}

void PlayerInfoUI::OnHide() {
    HOTFIX(OnHide);
    _refreshTask.Stop();
    // The list is emptied before its listeners are unregistered. FollowPlayer takes an empty list
    // as the sign to subscribe again at the next show.
    for (const auto& listener : std::exchange(_playerListeners, {})) listener->Unregister();
}

PlayerSystem& PlayerInfoUI::Player() {
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) throw std::logic_error("The profile needs the player's subsystem");
    return *player;
}

bool PlayerInfoUI::IsOwnName() const {
    HOTFIX(IsOwnName);
    // The name decides, not SelfInfo, so the player's own profile is recognised even when it was
    // opened as someone else's. It needs the data that OnShow sets.
    return _playerInfoInitData->PlayerName == Player().PlayerName().Value();
}

// Calls endAction once for a profile that needs no request or is the player's own. For another
// player it draws what the request already holds, waits, and draws again with the answer.
Engine::Routine PlayerInfoUI::RefreshInfo(EndAction endAction) {
    HOTFIX_ROUTINE(RefreshInfo, endAction);
    // A copy of the pointer, so that the answer goes to the data it was asked for even if the
    // window has since been given other data.
    const auto data = _playerInfoInitData;
    const auto show = [this, data, endAction](const PlayerSystem::MiniInfo& info) {
        // Without a new profile the old one stays, and the end action still draws it.
        if (info) data->UpdatePlayerInfo(info);
        // The answer has been stored in its own data by now, but only the data on screen may be
        // drawn.
        if (data != _playerInfoInitData) return;
        (this->*endAction)();
        // The end actions fill the details only, so an open abilities page is filled again from
        // the new profile.
        if (AbilityList->GetObject().IsActiveSelf()) OnToggleInfo(true);
    };
    if (!data->IsSendRequest) co_return show(data->PlayerInfo);
    if (data->SelfInfo) co_return Player().RequestSelfPlayerInfo({this, show});

    const auto request = Player().RequestOtherPlayerInfo(data->PlayerName, false);
    show(request->Info());
    co_await request;
    // An empty answer leaves nothing to show, so the window closes.
    request->IsEmpty() ? DestroyUI() : show(request->Info());
}

// The pages.

void PlayerInfoUI::OnToggleDetail(bool active) {
    HOTFIX(OnToggleDetail, active);
    DetailObj->SetActive(active);
    AbilityList->GetObject().SetActive(!active);
    // The page is kept in the data, so showing the same data again opens the same page. A toggle
    // can also fire before there is data.
    if (active && _playerInfoInitData) _playerInfoInitData->PageIndex = 0;
}

void PlayerInfoUI::OnToggleInfo(bool active) {
    HOTFIX(OnToggleInfo, active);
    DetailObj->SetActive(!active);
    AbilityList->GetObject().SetActive(active);
    if (!active || !_playerInfoInitData) return;
    const PlayerMiniInfo& info = *_playerInfoInitData->PlayerInfo;
    IsOwnName() ? AbilityList->ShowSelfDetail(info) : AbilityList->ShowOtherDetail(info);
    _playerInfoInitData->PageIndex = 1;
}

// The player's own profile.

void PlayerInfoUI::ShowSelf() {
    HOTFIX(ShowSelf);
    FollowPlayer();
    PortraitIcon->ShowSelf();
    const DetailGuildInfo* const alliance = OwnAlliance::Info();
    const auto position = alliance ? alliance->GetSelfAuthority() : nullptr;
    // The alliance can be known before the player's rank in it. The rest is then left undrawn,
    // though the portrait and the listeners are already set.
    if (alliance && !position) return Debug::LogError("join guild already, but info doesn't update yet");
    ShowPosition(position != nullptr, position ? position->Level() : 0, position ? position->IconId : 0);
    // ShowSelfName reads this field, so it has to be set first.
    _guildShortName = alliance ? alliance->ShortName : "";

    ShowSelfName();
    ShowSelfFigures();
    // The local values have no kill count, so 0 stands here until OnRecvSelfInfo puts in the one
    // from the profile.
    KillCount->SetText("0");
    const auto* const port = GetSubsystem<BuildingSystem>();
    CapitalLevel->SetText(
        LocalizationManager::LevelString(port ? port->GetMaxBuildingLevel(ConstantDefine::HeadquarterId) : 0));
    SwtichObj->Switch(0);
    // Runs over the places 0 to 9, Rename to Block: the first three are shown and the other seven,
    // meant for other players, are hidden. Talents is left to ShowSelfProgress, as it depends on
    // the level.
    for (int action = Rename; action < Talents; ++action) ShowButton(Action(action), action <= Settings);
    ShowButton(Rankings, true);
    ShowSelfProgress();
}

void PlayerInfoUI::FollowPlayer() {
    HOTFIX(FollowPlayer);
    // ShowSelf runs again at every reload, and without this check each run would add five more
    // listeners.
    if (!_playerListeners.empty()) return;
    const auto follow = [this](const auto& value, EndAction show) {
        _playerListeners.push_back(value.AddValueChangeListener(
            [this, show] {
                // Checked at the time of the change: a profile that is the player's by name alone
                // is drawn once but does not follow his values.
                if (_playerInfoInitData->SelfInfo) (this->*show)();
            },
            this));
    };
    const PlayerSystem& player = Player();
    follow(player.PlayerName(), &PlayerInfoUI::ShowSelfName);
    follow(player.Level(), &PlayerInfoUI::ShowSelfProgress);
    follow(player.Exp(), &PlayerInfoUI::ShowSelfProgress);
    follow(player.TotalPower(), &PlayerInfoUI::ShowSelfFigures);
    follow(player.Vip(), &PlayerInfoUI::ShowSelfFigures);
}

void PlayerInfoUI::ShowSelfName() {
    HOTFIX(ShowSelfName);
    // The new name goes back into the data. After a rename the old one would make IsOwnName false,
    // and the next reload would treat the player as a stranger.
    _playerInfoInitData->PlayerName = Player().PlayerName().Value();
    PlayerName->SetText(ORVUtility::NameWithKingdomAndGuild(0, _guildShortName, _playerInfoInitData->PlayerName));
}

void PlayerInfoUI::ShowSelfFigures() {
    HOTFIX(ShowSelfFigures);
    VIP->SetText(ORVUtility::VIPString(Player().Vip().Value()));
    Power->SetText(ConvertIntToStringWithCommas(Player().TotalPower().Value()));
}

void PlayerInfoUI::ShowSelfProgress() {
    HOTFIX(ShowSelfProgress);
    const int level = Player().Level().Value(), exp = Player().Exp().Value();
    PortraitIcon->SetLevel(level);
    // The row of the next level holds what is needed to reach it. At level 4 with 150 points and
    // 600 in row 5, the bar is filled to 0.25 and the text reads "150 / 600". Without a next row
    // the need is 0, the bar is full and the text tells that the top is reached.
    const auto* const next = TableManager::PlayerLevelSettings::Get(level + 1);
    const int need = next ? next->Exp : 0;
    EXPBar->SetFillAmount(need < 1 ? 1 : float(exp) / float(need));
    if (need != 0)
        EXPText->SetText(ConvertIntToStringWithCommas(exp) + " / " + ConvertIntToStringWithCommas(need));
    else
        EXPText->SetStringKey("{UI_PlayerInfo_LevelMax}");
    EXPButton->GetObject().SetActive(CanRise());
    ShowButton(Talents, level >= TableManager::ParameterSettings::SingleSetting().UnlockTalentLevel);
}

bool PlayerInfoUI::CanRise() {
    // Counts rows instead of looking one up, so it relies on levels that run from 1 without gaps:
    // with 30 rows, level 29 can rise and level 30 cannot.
    return Player().Level().Value() < std::ranges::distance(TableManager::PlayerLevelSettings::GetAll());
}

void PlayerInfoUI::OnRecvSelfInfo() {
    HOTFIX(OnRecvSelfInfo);
    KillCount->SetText(ConvertIntToStringWithCommas(_playerInfoInitData->PlayerInfo->killedShipCount));
}

// Another player's.

void PlayerInfoUI::OnRecvPlayerInfo() {
    HOTFIX(OnRecvPlayerInfo);
    const PlayerMiniInfo& info = *_playerInfoInitData->PlayerInfo;
    const PlayerSystem& player = Player();
    const DetailGuildInfo* const own = OwnAlliance::Info();
    const bool isSelf = info.name == player.PlayerName().Value();
    // For the player himself the alliance comes from the local records, for others from the
    // profile received.
    const bool hasAlliance = isSelf ? own && !own->Name.empty() : !info.guildName.empty();
    _guildShortName = !hasAlliance ? "" : isSelf ? own->ShortName : info.guildShortName;
    _guildID = isSelf ? (own ? own->GuildId : 0) : info.guildFlag ? int(info.guildFlag->packGuildId) : 0;
    // A blank profile has no name, and then the one already in the data is kept.
    if (!info.name.empty()) _playerInfoInitData->PlayerName = info.name;
    const std::string& name = _playerInfoInitData->PlayerName;
    // Alliances are compared by short name. The hasAlliance test keeps two empty names from
    // counting as a match.
    const bool isAlly = own && hasAlliance && own->ShortName == _guildShortName;
    const bool isNear = player.PlayerPosition().Value().k == info.kingdomId;

    ShowPosition(hasAlliance, info.guildPositionLevel, info.guildPositionIcon);
    PortraitIcon->ShowOtherPlayer(name);
    PlayerName->SetText(ORVUtility::NameWithKingdomAndGuild(isNear ? 0 : info.kingdomId, _guildShortName, name));
    VIP->SetText(ORVUtility::VIPString(info.vipLevel));
    Power->SetText(ConvertIntToStringWithCommas(info.might));
    KillCount->SetText(ConvertIntToStringWithCommas(info.killedShipCount));
    CapitalLevel->SetText(LocalizationManager::LevelString(info.headQuarterLevel));
    ShowBlockLabel(IsBlocked());
    SwtichObj->Switch(1);

    EXPButton->GetObject().SetActive(false);
    for (const Action action : {Rename, Account, Settings, Talents, Rankings}) ShowButton(action, false);
    for (const Action action : {Mail, Block}) ShowButton(action, true);
    // Help can be sent only to a member of the same alliance in the same kingdom.
    for (const Action action : {Transport, Reinforce}) ShowButton(action, isAlly && isNear);
    ShowButton(Alliance, hasAlliance && !isAlly);
    // Inviting takes a player without an alliance and the right to invite in one's own.
    ShowButton(Invite, !hasAlliance && own &&
                           own->CheckAuthority(player.PlayerId().Value(), EGuildAuthority::eGA_InviteToGuild));
    // Gifts go to weaker allies only: with a power of 5000 the button shows for an ally of 3000,
    // but not for one of 5000.
    ShowButton(Gift, isAlly && player.TotalPower().Value() > info.might);
}

// For both.

void PlayerInfoUI::ShowPosition(bool hasAlliance, int level, int iconId) {
    HOTFIX(ShowPosition, hasAlliance, level, iconId);
    GuildLevel->GetObject().SetActive(hasAlliance);
    GuildIcon->GetObject().SetActive(hasAlliance);
    // The hidden badges keep their last level and icon, as the values passed without an alliance
    // mean nothing.
    if (!hasAlliance) return;
    GuildLevel->Switch(level);
    GuildIcon->Switch(iconId);
}

void PlayerInfoUI::ShowBlockLabel(bool isBlocked) {
    HOTFIX(ShowBlockLabel, isBlocked);
    ButtonTexts[Block]->SetStringKey(isBlocked ? "{UI_PlayerInfo_Unblock}" : "{UI_PlayerInfo_Block}");
}

void PlayerInfoUI::ShowButton(Action action, bool isShown) {
    HOTFIX(ShowButton, action, isShown);
    Buttons[action]->GetObject().SetActive(isShown);
}
