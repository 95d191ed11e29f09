// What the server tells of the player: his values, his place and his portrait.

#include "account/playtime/OrvFatigueSystem.h"
#include "account/sdk/AppsFlyerEvent.h"
#include "account/sdk/OrvSdkCross.h"
#include "account/social/SocialCenterData.h"
#include "app/CommonNames.h"
#include "app/commands/PmSystem.h"
#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/PlayerEvents.h"
#include "events/properties/PropertyManager.h"
#include "player/system/PlayerSystemEvents.h"
#include "player/system/PlayerSystemParts.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/audio/SoundIds.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/world/StorySettings.h"
#include "ui/hints/HintManager.h"

using OrvSdk::AppsFlyerEvent;
using OrvSdk::OrvSdkCross;
using Utility::SocialCenter::SocialCenterData;

namespace {

/// Answers whether it was present.
bool SetIfPresent(auto& value, const auto& field) {
    // An absent field leaves the value as it was, so a message that carries few fields changes
    // just those.
    if (field.Specified()) value.SetValue(field);
    return field.Specified();
}

bool IsPlayTimeLimitOn() {
    // Either source is enough to switch the limit on. The configured text must be exactly "1"; an
    // empty or different text counts as off.
    return Utility::StaticGameSetting::InstanceOrDefault().FatigueSystemOn() ||
           OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig().LoginBox.addictedTips == "1";
}

}  // namespace

void PlayerSystem::OnAttributeResponse(const Wire::MSG_GS2CL_ATTRIBUTE_RESPONSE& response) {
    HOTFIX(OnAttributeResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Returning here leaves AsyncState::Attr unfinished and the own profile unrequested.
    if (!response.attribute || !_accumulations) return Debug::LogError("The player's attributes cannot be taken");
    // Stamina is reset here and not in UpdateStocks, which resets energy and the four resources. A
    // notify with a new stamina value therefore leaves the stamina accumulation alone.
    _accumulations->stamina.Reset();
    UpdatePlayerAttribute(*response.attribute);
    _timeInterval.emplace();
    _asyncState.FinishState(AsyncState::Attr);
    RequestSelfPlayerInfo();
}

void PlayerSystem::OnAttributeNotify(const Wire::MSG_GS2CL_ATTRIBUTE_NOTIFY& notify) {
    HOTFIX(OnAttributeNotify, notify);
    if (notify.attribute) UpdatePlayerAttribute(*notify.attribute);
}

// Serves both the full response and the later notifies, so each field has to be tested for
// presence before it is used.
void PlayerSystem::UpdatePlayerAttribute(const Wire::PlayerBaseAttribute& attribute) {
    HOTFIX(UpdatePlayerAttribute, attribute);
    if (!_accumulations) return Debug::LogWarning("UpdatePlayerAttribute _initAttribute == false", LogTag::System);
    if (attribute.AccumulateOnlineTime.Specified()) UpdateFatigueSystem(attribute.AccumulateOnlineTime);
    SetIfPresent(_playerName, attribute.Name);
    // The check takes no argument, so it has to come after the new level is stored.
    if (SetIfPresent(_level, attribute.Level)) AppsFlyerEvent::CheckPlayerLevelAppsFlyerEvent();
    SetIfPresent(_exp, attribute.Exp);
    if (SetIfPresent(_vip, attribute.VipLevel)) {
        // Both calls read _vip after the new level is in it: first LastValue with false, then the
        // current value with true. Changing their order, or moving them before SetIfPresent, would
        // pair the wrong levels.
        ModifyVipAttr(false, _vip.LastValue());
        ModifyVipAttr(true, _vip.Value());
    }
    SetIfPresent(_vipExp, attribute.VipExp);
    UpdateStocks(attribute);
    // Portrait 0 is stored as 1, while other ids are kept: 0 becomes 1, 7 stays 7. An absent field
    // keeps the present portrait.
    if (attribute.PhotoHeadId.Specified())
        _playerPortraitID = attribute.PhotoHeadId == 0 ? 1 : attribute.PhotoHeadId.Value();
    // The leaderboard score goes out whenever the message carries the total power, even if the
    // number has not changed.
    if (SetIfPresent(_totalPower, attribute.TotalPower)) {
        AppsFlyerEvent::CheckPowerAppsFlyerEvent();
        EventSystem::Instance().SendEvent(SocialScoreEvent::Allocate(
            SocialCenterData::GetLeaderBoard(SocialCenterData::LeaderBoardType::TotalPower), _totalPower.Value()));
    }
    if (attribute.PhotoFrameId.Specified()) _vipFrameId = attribute.PhotoFrameId;
    // One event covers both fields. It waits until both are stored, so a listener that calls
    // Photo() gets the new portrait together with the new frame.
    if (attribute.PhotoHeadId.Specified() || attribute.PhotoFrameId.Specified())
        usedEventSystem().SendEvent(PlayerPortraitUpdateEvent::Allocate());
    // The assignment inside the argument stores the role first and then passes it on.
    if (attribute.PhotoRoleId.Specified()) SendGenderEvent(_playerRoleId = attribute.PhotoRoleId);
    UpdatePosition(attribute);
    SetIfPresent(_antiMatter, attribute.Antimatter);
}

// The caller must have checked _accumulations, since it is used here without a test.
void PlayerSystem::UpdateStocks(const Wire::PlayerBaseAttribute& attribute) {
    // The server's figure replaces the stock, so the accumulation belonging to it starts over. A
    // stock absent from the message keeps both its value and its accumulation.
    if (SetIfPresent(_energy, attribute.Energy)) _accumulations->energy.Reset();
    SetIfPresent(_stamina, attribute.Stamina);
    if (SetIfPresent(_foodRes, attribute.Food)) _accumulations->food.Reset();
    if (SetIfPresent(_metalRes, attribute.Metal)) _accumulations->metal.Reset();
    if (SetIfPresent(_oilRes, attribute.Oil)) _accumulations->oil.Reset();
    if (SetIfPresent(_uraniumRes, attribute.Uranium)) _accumulations->uranium.Reset();
    SetIfPresent(_gold, attribute.Gold);
    SetIfPresent(_diamond, attribute.Diamond);
    SetIfPresent(_honorPoint, attribute.HonorPoint);
    SetIfPresent(_guildCoin, attribute.GuildCoin);
    SetIfPresent(_guildCoinDaily, attribute.GuildCoinDailyLimit);
}

// The limit on the play time.

void PlayerSystem::UpdateFatigueSystem(std::int32_t onlineTime) {
    HOTFIX(UpdateFatigueSystem, onlineTime);
    // There are three outcomes: no limit applies and an old one is cleared, a verification already
    // at hand decides at once, or the decision waits for the callbacks below.
    if (!IsPlayTimeLimitOn()) return ClearFatigueSystem();
    OrvSdkCross& sdk = *OrvSdkCross::Instance();
    if (const auto& verification = sdk.LastRealNameVertification()) return LimitPlayTime(&*verification, onlineTime);

    struct Life : Engine::Tracked {};
    // Both callbacks are bound to this object. Asking again replaces it, which destroys the object
    // that the callbacks of the earlier request were bound to.
    _connectionLife = std::make_unique<Life>();
    OrvSdk::RealNameVertificationCallback callback;
    // The online time is captured by value, so the time spent waiting for the verification is not
    // added to it.
    callback.onRealNameVerificationLoaded = {_connectionLife.get(), [this, onlineTime](const auto& verification) {
                                                 LimitPlayTime(&verification, onlineTime);
                                             }};
    callback.onRealNameVerificationFailed = {_connectionLife.get(), [this, onlineTime](const std::string& reason) {
                                                 Debug::LogError("RequestRealNameVertification Fail : " + reason);
                                                 // A failed request counts as no verification, so the
                                                 // limit applies.
                                                 LimitPlayTime(nullptr, onlineTime);
                                             }};
    sdk.RequestRealNameVertification(callback);
}

/// Only those who are known to be adults play without a limit.
void PlayerSystem::LimitPlayTime(const OrvSdk::ORVRealNameVerification* verification, std::int32_t onlineTime) {
    constexpr auto Authorized = OrvSdk::ORVRealNameVerificationState::ORVRealNameVerificationAuthorized;
    // Three things must hold together: a verification exists, it does not say minor, and its state
    // is Authorized. An adult in another state is limited just like a minor.
    if (verification && !verification->isMinor && verification->realNameVerificationState == Authorized)
        return ClearFatigueSystem();
    // An existing limit is kept and started again with the new online time.
    if (!_fatigueSystem) _fatigueSystem = std::make_unique<OrvFatigueSystem>();
    _fatigueSystem->InitFatigueSystem(onlineTime);
}

void PlayerSystem::ClearFatigueSystem() {
    // The pointer is moved out first, so the member is already null while Clear runs, and the
    // object is destroyed at the end of the statement. With no limit in place nothing happens.
    if (const auto limit = std::move(_fatigueSystem)) limit->Clear();
}

// The place on the world map.

void PlayerSystem::UpdatePosition(const Wire::PlayerBaseAttribute& attribute) {
    const auto &x = attribute.CaptialPositionX, &y = attribute.CaptialPositionY, &kingdom = attribute.KingdomId;
    if (!x.Specified() && !y.Specified() && !kingdom.Specified()) return;
    // Starting from the present position keeps whatever the message leaves out. From kingdom 5, x
    // 10, y 20, a message with only x = 12 gives kingdom 5, x 12, y 20.
    WorldMapPosition position = _playerPosition.Value();
    if (x.Specified()) position.x = x;
    if (y.Specified()) position.y = y;
    if (kingdom.Specified()) {
        if (kingdom == 0) {
            // The tutorial founds the capital, unless it is switched off.
            const auto tutorial = usedPropertyManager().GetProperty<bool>(PropertyKey::NewbieSwitch);
            auto* const commands = GetOtherSystem<PmSystem>();
            // The property must exist and be false. If it is missing, or there is no PmSystem, no
            // capital is requested here.
            if (tutorial && !tutorial->Value() && commands) commands->ProcessCommand("pm createcapital");
        } else {
            // position.k still holds the old kingdom here, so it must be compared before the
            // assignment below. Going from 0 to 7 sends the event, going from 7 to 9 does not. The
            // event leaves before _playerPosition has the new value.
            if (position.k == 0) usedEventSystem().SendEvent(PlayerCapitalCreatedEvent::Allocate(kingdom));
            OrvSdkCross::Instance()->SetServerId(std::to_string(kingdom));
        }
        position.k = kingdom;
    }
    _playerPosition.SetValue(position);
}

void PlayerSystem::OnTeleport(const Wire::MSG_GS2CL_TELEPORT_NOTIFY& notify) {
    HOTFIX(OnTeleport, notify);
    const WorldMapPosition position(notify.kingdomId, notify.positionX, notify.positionY);
    Debug::LogFormat("teloport notify, k: {0}, x: {1}, y:{2}, reason:{3}", position.k, position.x, position.y,
                     notify.reason.Value());
    // An unchanged place is not set again, but the event below is sent in either case.
    if (position != _playerPosition.Value()) _playerPosition.SetValue(position);
    SawMySelf = false;
    // The reason is stored before the event, so listeners that read it from the system find the
    // same one as in the event.
    _positionUpdateReason = notify.reason.As<ETeleportResaon>();
    usedEventSystem().SendEvent(PlayerWorldPositionChangedEvent::Allocate(position, _positionUpdateReason));
}

void PlayerSystem::OnSystemFly(const Wire::MSG_GS2CL_PLAYER_SYSTEM_FLY_NOTIFY& notify) {
    HOTFIX(OnSystemFly, notify);
    usedEventSystem().SendEvent(PlayerSystemFlyEvent::Allocate(notify.positionX, notify.positionY));
}

// The portrait.

const std::shared_ptr<Wire::PlayerPhoto>& PlayerSystem::Photo() {
    // One object is made on first use and refilled at every call. A caller that keeps the pointer
    // will see its fields change later, so copy it to hold on to a moment's state.
    if (!_photo) _photo = std::make_shared<Wire::PlayerPhoto>();
    _photo->nHeadId = _playerPortraitID;
    _photo->strUrl = _playerPortraitURL;
    _photo->level = _level.Value();
    _photo->nFrameId = _vipFrameId;
    return _photo;
}

void PlayerSystem::RequestChangePortrait(int portraitID, int vipFrameId) {
    HOTFIX(RequestChangePortrait, portraitID, vipFrameId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SET_DEFAULT_PLAYER_PHOTO_REQUEST>();
    request->nHeadId = portraitID;
    request->nFrameId = vipFrameId;
    SendAndShowLoadingMask(request);
    // The new portrait shows before the server has agreed, and the empty url drops a custom
    // picture. If the server refuses, OnPortraitResponse brings the former one back.
    ShowPortrait({portraitID, {}, vipFrameId});
}

void PlayerSystem::ShowPortrait(const Portrait& portrait) {
    HOTFIX(ShowPortrait, portrait);
    // The present portrait must be saved before the next line overwrites it. A single step is
    // remembered, namely what was shown before the latest call.
    _portraitBefore = {_playerPortraitID, _playerPortraitURL, _vipFrameId};
    std::tie(_playerPortraitID, _playerPortraitURL, _vipFrameId) = std::tie(portrait.id, portrait.url, portrait.frame);
    usedEventSystem().SendEvent(PlayerPortraitUpdateEvent::Allocate());
}

void PlayerSystem::OnPortraitResponse(const Wire::MSG_GS2CL_SET_DEFAULT_PLAYER_PHOTO_RESPONSE& response) {
    HOTFIX(OnPortraitResponse, response);
    // The copy is needed because ShowPortrait takes a reference and first overwrites
    // _portraitBefore. Passed directly, the argument would turn into the refused portrait and
    // nothing would be restored.
    if (response.nResult != EErrorCode::eEC_Success) return ShowPortrait(Portrait(_portraitBefore));
    HintManager::PushHintMessage("{Message_100124}");
}

void PlayerSystem::SetPlayerRole(std::int32_t id) {
    HOTFIX(SetPlayerRole, id);
    const auto* const role = TableManager::StoryRoleSettings::Get(id);
    const auto& portraits = TableManager::PortraitSettings::GetAll();
    // The portrait belonging to a role is the one whose IconResource equals the role's
    // RolePortraitID. For an unknown role the search is for 0.
    const auto own =
        std::ranges::find(portraits, role ? role->RolePortraitID : 0, &TableManager::PortraitSetting::IconResource);
    // Without a match the present portrait id stays. The url is cleared and the frame is kept in
    // both cases.
    ShowPortrait({own == portraits.end() ? _playerPortraitID : own->PortraitID, {}, _vipFrameId});
    const auto request = std::make_shared<Wire::MSG_CL2GS_SET_PLAYER_PHOTO_ROLE_REQUEST>();
    request->nPhotoRoleId = id;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_SET_PLAYER_PHOTO_ROLE_RESPONSE);
}

void PlayerSystem::OnRoleResponse(const Wire::MSG_GS2CL_SET_PLAYER_PHOTO_ROLE_RESPONSE& response) {
    HOTFIX(OnRoleResponse, response);
    // ShowPortrait ran before the request, so a refusal has to undo it, again through a copy.
    // _playerRoleId needs no undoing, as UpdatePlayerAttribute sets it when the server sends
    // PhotoRoleId.
    if (response.nResult != EErrorCode::eEC_Success) return ShowPortrait(Portrait(_portraitBefore));
    usedEventSystem().SendEvent(OnSetPlayerRoleSuccess::Alloc());
}

void PlayerSystem::SendGenderEvent(int roleId) {
    HOTFIX(SendGenderEvent, roleId);
    constexpr int Male = 1;
    const auto* const role = TableManager::StoryRoleSettings::Get(roleId);
    if (!role) return Debug::LogErrorFormat("StoryRoleSettings Setting is null !!!!, Role id : {0}", roleId);
    // This runs in the middle of UpdatePlayerAttribute. An exception that escaped would skip the
    // position and the antimatter, which are taken after it, so it is logged instead.
    try {
        // Without a sound engine no voice is switched. A gender other than 1 selects the women's
        // voice.
        if (auto* const sounds = Utility::Audio::AudioManagerSoundEngine::Instance())
            sounds->SendEvent(role->Gender == Male ? SoundIds::EVENTS::SWITCHMANVOICE
                                                   : SoundIds::EVENTS::SWITCHWOMENVOICE);
    } catch (const std::exception& error) {
        Debug::LogError(error.what());
    }
}
