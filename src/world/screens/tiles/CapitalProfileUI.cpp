/*
 * Shows a port on the world map and offers the actions that suit its owner. Each tile update
 * restarts Refresh, which fills the window from the map first, then from what is known of the
 * owner, and again after the server's answer. The owner's relation to the player selects a list of
 * button types; ShowBtn filters it and stores a type in each visible place, and a click passes
 * that type to Act. Handlers fetch the port anew through Capital(), because the tile may have
 * changed since the buttons were drawn.
 */
#include "world/screens/tiles/CapitalProfileUI.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "alliance/screens/widgets/GuildLevelSwitcher.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerRecords.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/Formula.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "views/players/PlayerPortraitIconUI.h"
#include "world/fleets/FleetBattleInitData.h"
#include "world/map/TileInfo.h"
#include "world/screens/rallies/TimeSelectUI.h"
#include "world/screens/tiles/TileOwner.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"
#include "world/screens/troops/ReinforcementAmountUI.h"
#include "world/screens/troops/TransportUI.h"

using ORVUtility::ConvertIntToStringWithCommas;

ENGINE_COMPONENT(CapitalProfileUI);

void CapitalProfileUI::OnShow() {
    HOTFIX(OnShow);
    // Closed on each opening, so the troop panel does not stay open from a port viewed earlier.
    troopInfoPanel->SetActive(false);
    TargetTileWindow::OnShow();
}

void CapitalProfileUI::OnTileInfoUpdated(TileInfo& tile) {
    HOTFIX(OnTileInfoUpdated, tile);
    // The port may have gone while the window was open; there is then nothing left to show.
    if (!tile.HasCapital()) return DestroyUI();
    _refreshTask.Stop();  // an answer that is still to come is about an earlier owner
    _refreshTask = StartRoutine(Refresh());
}

// Reads the current tile on each call and returns a copy. The result is empty both without a tile
// and when the tile holds no port, so callers need only one test.
std::optional<CapitalTileInfo> CapitalProfileUI::Capital() const {
    const TileInfo* const tile = CurrentTileInfo();
    if (!tile || !tile->HasCapital()) return {};
    return tile->CapitalTileInfo();
}

Engine::Routine CapitalProfileUI::Refresh() {
    HOTFIX_ROUTINE(Refresh);
    // Relies on OnTileInfoUpdated, which starts this routine only for a tile with a port.
    const TileInfo& tile = *CurrentTileInfo();
    // A copy, since it is needed again after the wait, when the tile may hold something else. The
    // reference to the tile is not used past that point.
    const CapitalTileInfo capital = tile.CapitalTileInfo();
    auto& player = NeedSubsystem<PlayerSystem>();
    // A scout panel opened for the earlier state of the tile would show an outdated price.
    scoutPanel->SetActive(false);
    areaObjectIdText->SetText(std::to_string(tile.AreaObjId));
    playerIdText->SetText(std::to_string(capital.PlayerId));
    titleText->SetText(ORVUtility::NameWithGuildName(capital.GuildName, capital.Name));
    positionText->SetText(tile.Position().ToString());
    ShowActions(capital);

    const auto request = player.RequestOtherPlayerInfo(capital.Name, false);
    // Fills the window at once with what the request already holds; the same call after the wait
    // replaces it with the answer.
    RefreshPlayerInfo(capital, *request->Info());
    co_await request;
    RefreshPlayerInfo(capital, *request->Info());
}

void CapitalProfileUI::RefreshPlayerInfo(const CapitalTileInfo& capital, const PlayerMiniInfo& playerInfo) {
    HOTFIX(RefreshPlayerInfo, capital, playerInfo);
    auto& player = NeedSubsystem<PlayerSystem>();
    // Ownership is decided by name, here as in ShowActions, so both must compare the same way.
    const bool isOwn = capital.Name == player.PlayerName().Value();
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const DetailGuildInfo* const ownGuild = alliances ? alliances->GuildInfo() : nullptr;
    // For the player's own port the guild name comes from the guild system, not from playerInfo.
    // It is empty when the player has no guild or the system is absent.
    const std::string guildName = !isOwn ? playerInfo.guildName : ownGuild ? ownGuild->Name : "";
    // The player's own photo is at hand in the player system. For others the photo from playerInfo
    // is used, and until there is one a head chosen by name stands in.
    if (isOwn)
        playerPhoto->ShowPhoto(player.Photo());
    else if (playerInfo.photo)
        playerPhoto->ShowPhoto(playerInfo.photo);
    else
        playerPhoto->ShowHead(PlayerHeadInfo(capital.Name));
    vipText->SetText(ORVUtility::VIPString(playerInfo.vipLevel));
    // An empty guild name hides both guild icons. They are still switched below, which has no
    // visible effect while they are hidden.
    guildLevelIcon->GetObject().SetActive(!guildName.empty());
    guildLevelIcon->Switch(playerInfo.guildPositionLevel);
    guildIcon->GetObject().SetActive(!guildName.empty());
    guildIcon->Switch(playerInfo.guildPositionIcon);
    mightText->SetText(ConvertIntToStringWithCommas(playerInfo.might));
    killedText->SetText(ConvertIntToStringWithCommas(playerInfo.killedShipCount));
    // Only the text for having no guild is a key to be looked up; a real name is passed on through
    // Core::AsWritten.
    guildText->SetText(guildName.empty() ? LocalizationManager::GetTextValue(noGuildStr.Get())
                                         : Core::AsWritten(guildName));
}

// The row of buttons.

void CapitalProfileUI::ShowActions(const CapitalTileInfo& capital) {
    HOTFIX(ShowActions, capital);
    // The name tells whether this is the player's own port. In that case the invitation is hidden
    // and the myCapital buttons are used.
    if (capital.Name != NeedSubsystem<PlayerSystem>().PlayerName().Value()) return ShowOthers(capital.GuildId);
    guildInviteBtn->GetObject().SetActive(false);
    ShowBtn(btnSetting.Get()->myCapital);
}

void CapitalProfileUI::ShowOthers(int guildId) {
    HOTFIX(ShowOthers, guildId);
    const EGuildRelation relation = TileOwner::RelationTo(guildId);
    const auto* const alliances = GetSubsystem<GuildSystem>();
    // An invitation needs a player who is in a guild and a neutral owner who is in none, which a
    // guildId below 1 stands for.
    guildInviteBtn->GetObject().SetActive(alliances && alliances->IsJoinGuild() && guildId < 1 &&
                                          relation == EGuildRelation::eNeutral);
    // Any relation other than own guild or alliance falls through to othersCapital.
    ShowBtn(relation == EGuildRelation::eOwn        ? btnSetting.Get()->myGuildCaptial
            : relation == EGuildRelation::eAlliance ? btnSetting.Get()->allianceCaptial
                                                    : btnSetting.Get()->othersCapital);
}

void CapitalProfileUI::ShowBtn(const CapitalProfileUiBtnSetting::Buttons& btnTypes) {
    HOTFIX(ShowBtn, btnTypes);
    using enum CaptialProfileBtnType;
    const auto* const alliances = GetSubsystem<GuildSystem>();
    std::vector<CaptialProfileBtnType> types;
    // Types that do not apply are removed before places are given out, so the row has no gaps.
    // From Reinforce, TroopInfo, SendRss without own troops here, Reinforce gets place 0 and
    // SendRss place 1. RallyAttack needs the player to be in a guild.
    for (const CaptialProfileBtnType type : btnTypes)
        if ((type != TroopInfo || TileOwner::OwnTroop(CurrentTileInfo(), ETroopType::eREINFORCE)) &&
            (type != RallyAttack || (alliances && alliances->IsJoinGuild())))
            types.push_back(type);

    // Runs over the places, not the types: places left over are hidden, and types beyond the last
    // place are not shown.
    for (std::size_t i = 0; i < bottomBtns.Size(); ++i) {
        ButtonWrap& button = *bottomBtns[i];
        button.btn->GetObject().SetActive(i < types.size());
        if (i >= types.size()) continue;
        // OnBtnClick reads this back, so it must be set together with the text and colours of the
        // button.
        button.btnType = types[i];
        button.txt->SetStringKey(btnSetting.Get()->GetStringByType(types[i]));
        // Decides sprite and text colour together: hostile actions get red on the white image, the
        // others white on the blue one.
        const bool isHostile = types[i] == Scout || types[i] == Attack || types[i] == RallyAttack;
        button.btnImage->SetSprite(isHostile ? whiteImage : blueImage);
        button.btnTxt->SetColor(isHostile ? redColor : whiteColor);
    }
}

// The index must lie within bottomBtns. A hidden place keeps the type it had last, so only visible
// buttons should lead here.
void CapitalProfileUI::OnBtnClick(int i) {
    HOTFIX(OnBtnClick, i);
    Act(bottomBtns[std::size_t(i)]->btnType);
}

void CapitalProfileUI::Act(CaptialProfileBtnType btnType) {
    HOTFIX(Act, btnType);
    // Taken afresh at the click; if the port has gone, the click does nothing.
    const auto capital = Capital();
    if (!capital) return;
    switch (btnType) {
        using enum CaptialProfileBtnType;
        case Enter:
            SceneManager::Instance()->LoadScene(Utility::Scene::SceneType::MainScene);
            return;
        case Buff:
            return HintManager::PushHintMessage("function not implement !!!");
        case PlayerProfile:
            return TileOwner::ShowProfile(*this, capital->Name);
        case Reinforce:
            return SendReinforcement(*capital);
        case SendRss:
            return SendGoods(*capital);
        case Scout:
            // Only opens the panel with the price. The scouting itself starts from OnScoutClick.
            if (MessageBoxUtility::CheckTargetAntiScoutStateAndAlert(*capital)) ShowScoutPanel(*capital);
            return;
        case Attack:
            // The fleet window is not opened here but in OnAttackDirectlyClick, which is handed
            // over as a callback. RallyAttack works the same way with ChooseRallyTime.
            return MessageBoxUtility::AttackCapital(*capital, {this, &CapitalProfileUI::OnAttackDirectlyClick});
        case RallyAttack:
            return MessageBoxUtility::RallyAttackCapital(*capital, {this, &CapitalProfileUI::ChooseRallyTime});
        case TroopInfo:
            return ShowTroop();
    }
    // Each case above returns, so this is reached only by a value that has no case.
    throw std::out_of_range("btnType");
}

// For friends.

void CapitalProfileUI::SendReinforcement(const CapitalTileInfo& capital) {
    HOTFIX(SendReinforcement, capital);
    // The missing setting is tested first, because its Size is needed below; the troop check and
    // its alert are then skipped.
    if (!capital.BuildingSetting || !MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
    const TileInfo& tile = *CurrentTileInfo();
    // The kingdom is taken from the player's own position, and only x and y from the tile.
    const WorldMapPosition place(NeedSubsystem<PlayerSystem>().PlayerPosition().Value().k, tile.X(), tile.Y());
    const auto data = std::make_shared<ReinforcementAmountUI::ReinforceInitData>(
        tile.AreaObjId, place, capital.BuildingSetting->Size, capital.Name);
    UIManager::Instance()->Show(UIName::ReinforcementAmountUI, data);
    // Comes last, after the data has been built from the tile. SendGoods, in contrast, leaves this
    // window open.
    DestroyUI();
}

void CapitalProfileUI::SendGoods(const CapitalTileInfo& capital) {
    HOTFIX(SendGoods, capital);
    const TileInfo& tile = *CurrentTileInfo();
    UIManager::Instance()->Show(UIName::TransportUI, std::make_shared<TransportUI::TransportUIInitData>(
                                                         tile.AreaObjId, tile.X(), tile.Y(), capital.Name));
}

void CapitalProfileUI::ShowTroop() {
    HOTFIX(ShowTroop);
    TileOwner::ShowOwnTroop(CurrentTileInfo(), ETroopType::eREINFORCE, *troopInfoPanel, *playerTroopInfo);
}

void CapitalProfileUI::OnTroopsChanged() {
    HOTFIX(OnTroopsChanged);
    // The TroopInfo button depends on the player's troops here, so the row is built again when
    // they change.
    if (const auto capital = Capital()) ShowActions(*capital);
    // An open panel is filled anew; a closed one is not opened by a change of troops.
    if (troopInfoPanel->IsActiveSelf()) ShowTroop();
}

void CapitalProfileUI::OnGuildInviteClick() {
    HOTFIX(OnGuildInviteClick);
    auto* const alliances = GetSubsystem<GuildSystem>();
    const auto capital = Capital();
    if (!alliances || !capital) return;
    // Without the right to invite, the player gets a hint and no request is sent.
    if (alliances->CheckPermission(EGuildAuthority::eGA_InviteToGuild))
        alliances->RequestInvitePlayer(capital->Name);
    else
        HintManager::PushHintMessage("{UI_GuildBuilding_BuildPermissions}");
}

// Against others.

void CapitalProfileUI::ShowScoutPanel(const CapitalTileInfo& capital) {
    HOTFIX(ShowScoutPanel, capital);
    const auto* const setting = TableManager::WorldBuildingSettings::CapitalSetting();
    // The checks run from left to right and stop at the first failure, so a later check cannot add
    // a second alert. The price depends on the level of this port, the size on the general setting
    // for ports.
    if (setting && MessageBoxUtility::CheckTroopCountEnoughAndAlert() &&
        MessageBoxUtility::CheckTargetShieldStateAndAlert(capital))
        OpenScoutPanel(Formula::ScoutCapitalRequirement(capital.Level), setting->Size);
}

void CapitalProfileUI::OnScoutClick() {
    HOTFIX(OnScoutClick);
    // SendScout runs only through the callback, so MessageBoxUtility::ScoutCapital decides whether
    // and when the scout leaves.
    if (const auto capital = Capital()) MessageBoxUtility::ScoutCapital(*capital, {this, [this] { SendScout(); }});
}

void CapitalProfileUI::OnAttackDirectlyClick() {
    HOTFIX(OnAttackDirectlyClick);
    const TileInfo* const tile = CurrentTileInfo();
    const auto* const alliances = GetSubsystem<GuildSystem>();
    // The tile is read again because this runs as a callback, possibly after the tile has changed.
    // The last argument says whether the player is in a guild and is false without a guild system.
    if (tile)
        UIManager::Instance()->Show(UIName::FleetUI, std::make_shared<Utility::UI::FleetBattleInitData>(
                                                         tile->AreaObjId, tile->X(), tile->Y(), tile->AreaSize(),
                                                         alliances && alliances->IsJoinGuild()));
}

void CapitalProfileUI::ChooseRallyTime() {
    HOTFIX(ChooseRallyTime);
    // Also a callback, so a tile that has gone in the meantime means no window.
    if (const TileInfo* const tile = CurrentTileInfo())
        UIManager::Instance()->Show(UIName::TimeSelectUI, std::make_shared<TimeSelectUI::TimeInitData>(
                                                              tile->Position(), tile->AreaObjId, tile->AreaSize()));
}

// Telling others.

void CapitalProfileUI::OnBookmarkClick() {
    HOTFIX(OnBookmarkClick);
    // Uses the title as displayed, so the bookmark carries the guild name wherever the window
    // shows it. Sharing does the same.
    BookmarkTile(titleText->GetText());
}

void CapitalProfileUI::OnShareClick() {
    HOTFIX(OnShareClick);
    ShareTile(titleText->GetText());
}
