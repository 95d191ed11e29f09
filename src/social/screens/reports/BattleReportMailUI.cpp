/*
 * Shows the report of a battle from a mail and starts its replay. Init stores the report and fills
 * the outcome, the city and both sides from it; the click handlers later read the same stored
 * report. For a replay, a click sends a web request, its answer is decoded and its version
 * compared, and then DoPlayBack loads the battle scene. An answer from the game server joins that
 * path at the version check. At most one request is held at a time, and a new report, a new fetch
 * or disabling the component drops it, so that a battle is not played under the names of another.
 */
#include "social/screens/reports/BattleReportMailUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "base/camera/MainSceneUtility.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/assets/AssetNames.h"
#include "engine/device/Web.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/properties/PropertyKey.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailExtraData.h"
#include "social/screens/reports/BattleReportDetailUI.h"
#include "social/screens/reports/BattleReportEquipmentUI.h"
#include "social/screens/reports/BattleReportFleetUI.h"
#include "social/screens/reports/BattleReportResourcesUI.h"
#include "social/screens/reports/ReplaySetting.h"
#include "social/screens/reports/ReportedPlayer.h"
#include "ui/hints/HintManager.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/LocationTextUI.h"
#include "ui/windows/UIManager.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(BattleReportMailUI);

namespace {

constexpr const char* NoReplay = "{Message_100088}";

// Adds a code to the common hint, so that a player's words tell which step failed: "05" gives
// "{Message_100088} (05)".
std::string NoReplayBecause(const char* code) {
    return Core::Format("{0} ({1})", std::string(NoReplay), std::string(code));
}

// Without an MVP both portrait and name are hidden, so nothing of an earlier report stays.
void ShowMVP(const MailExtraData::PlayerFleet* mvp, bool isNPC, PlayerPortraitIconUI& icon, LanguageSwitcher& name) {
    icon.GetObject().SetActive(mvp != nullptr);
    name.GetObject().SetActive(mvp != nullptr);
    if (mvp) ShowReportedPlayer(*mvp, isNPC, icon, name);
}

/// How a side is called in the replay, with the portrait of a player alone or the flag of an alliance.
void NameSide(Utility::Scene::SceneValues& values, const std::string& side, const MailExtraData::PlayerFleet* player,
              const std::string& alliance, const std::shared_ptr<const Wire::GuildFlag>& flag) {
    values[side + "Name"] = Engine::MakeData(player ? player->PlayerName : alliance);
    // A player without a photo gets neither icon nor flag, even if the alliance has one. The
    // values get copies, so the scene does not share these objects with the report.
    if (player && player->PlayerPhoto)
        values[side + "Icon"] = std::make_shared<Wire::PlayerPhoto>(*player->PlayerPhoto);
    else if (!player && flag)
        values[side + "Flag"] = std::make_shared<Wire::GuildFlag>(*flag);
}

}  // namespace

void BattleReportMailUI::OnCreated() {
    HOTFIX(OnCreated);
    BaseComponent::OnCreated();
    RegisterListener<BattleReportIDEvent>(&BattleReportMailUI::OnBattleReportID);
}

void BattleReportMailUI::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    // Without this a battle could start after the mail was closed.
    DropRequest();
}

void BattleReportMailUI::Init(std::uint64_t mailID, std::shared_ptr<const MailExtraData::BattleReportData> data,
                              BattleReportDetailUI* detail, BattleReportEquipmentUI* equip, bool isNPC, bool isQuick,
                              bool isHideDefender) {
    HOTFIX(Init, mailID, data, detail, equip, isNPC, isQuick, isHideDefender);
    DropRequest();  // the answer would be played under the names of this battle
    if (!data) Debug::LogErrorFormat("mail {0} lacks the report of its battle", mailID);
    _mailID = mailID;
    // An empty report takes the place of a missing one, so the Show methods below and OnDebugInfo
    // can use _data unchecked. Before the first Init it is still null, which is why the click
    // handlers test it.
    _data = data ? std::move(data) : std::make_shared<const MailExtraData::BattleReportData>();
    _detailUI = detail;
    _equipUI = equip;
    _isNPC = isNPC;
    _isHideDefender = isHideDefender;
    // True needs both: a report that is not quick and a defender that is not hidden.
    NotQuickEvent.Raise(!isQuick && !isHideDefender);
    ShowOutcome();
    ShowCity();
    ShowSides();
    // Subscribing after _data is set matters, because OnDebugInfo reads the report when the switch
    // is on.
    if (!_listener) _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &BattleReportMailUI::OnDebugInfo);
    OnDebugInfo(false, _listener && _listener->Value());
}

void BattleReportMailUI::ShowOutcome() {
    HOTFIX(ShowOutcome);
    const std::string& reader = _data->OwnerName;
    // Victory is judged from the side of the mail's owner, so the same battle can read as won in
    // one mail and lost in another.
    const bool win = _data->IsWin(reader);
    ResultSwitch->Switch(win ? 1 : 0);
    ResultText->SetStringKey(_data->GetBattleResult(reader));
    TimeText->SetText(ORVUtility::DateTimeToDateString(_data->BattleTime));
    std::vector<std::string> parameters;
    parameters.reserve(3);
    // The parameters fill the places in the description chosen below, so both must be asked for
    // the same reader.
    _data->GetBattleDescriptionParamList(
        reader, [](const std::string& key) { return LocalizationManager::GetTextValue(key); }, parameters);
    DescriptionText->SetStringKey(_data->GetBattleDescription(reader), {parameters.begin(), parameters.end()});
    CoordinateText->Init(_data->KingdomID, _data->PosX, _data->PosY, _data->AreaSize());
    ResourceTexts[0]->SetStringKey(win ? "{UI_Report_AllGot}" : "{UI_Report_AllLost}");
    ResourceTexts[1]->SetStringKey(win ? "{UI_Report_MyGot}" : "{UI_Report_MyLost}");
    ResourcesUI->Init(*_data, win);
}

void BattleReportMailUI::ShowCity() {
    HOTFIX(ShowCity);
    using ORVUtility::ConvertIntToStringWithCommas;
    // The city belongs to the defender, so with a hidden defender its burning time, defence and
    // ammunition are masked, and the real values are never written to the texts.
    if (_isHideDefender) {
        BurnCountDownText->SetText("??:??:??");
        CastleDefenceText->SetText("??? / ???");
        for (std::size_t i = 0; i < AmmoCount; ++i) AmmoText[i]->SetText(i == 2 ? "????" : "???");
        return;
    }
    BurnCountDownText->SetText(ORVUtility::SecondsToRemainingTimeString(_data->BurnSeconds));
    CastleDefenceText->SetText(Core::Format("{0} / {1}", ConvertIntToStringWithCommas(_data->CastleDefence),
                                            ConvertIntToStringWithCommas(_data->CastleMaxDefence)));
    const std::int64_t all = _data->AmmoCount, left = _data->AmmoRemindCount;
    AmmoText[0]->SetText(ConvertIntToStringWithCommas(all));
    // The report holds the whole and the rest, and what was used is their difference: 500 in all
    // with 120 left gives 380.
    AmmoText[1]->SetText(ConvertIntToStringWithCommas(all - left));
    AmmoText[2]->SetText(ConvertIntToStringWithCommas(left));
    AmmoText[3]->SetText(ConvertIntToStringWithCommas(_data->AmmoDamageCount));
}

void BattleReportMailUI::ShowSides() {
    HOTFIX(ShowSides);
    // Six arguments choose the form of Init whose last flag means an NPC.
    AttackerFleetUI->Init(_data->AttackerFleet, _data->AttackerGuildShortName, _data->AttackerGuildName,
                          _data->AttackerFlag, _detailUI, _isNPC);
    // Seven arguments choose the form with a building, whose last flag means a hidden side. The
    // building is null when the report has none.
    DefenserFleetUI->Init(_data->DefenserFleet, _data->DefenderGuildShortName, _data->DefenderGuildName,
                          _data->DefenderFlag, _detailUI,
                          _data->GuildBuildingReport ? &*_data->GuildBuildingReport : nullptr, _isHideDefender);
    ShowMVP(_data->AttackerMVP(), _isNPC, *AttackerMVPIcon, *AttackerMVP);
    // The defender is never treated as an NPC here, whatever the report's flag says.
    ShowMVP(_data->DefenderMVP(), false, *DefenserMVPIcon, *DefenserMVP);
    // The owner's fleet is found by player name, and it counts only if it has damaged ships; lost
    // ships alone do not raise the event.
    const auto hasToRepair = [this](const MailExtraData::PlayerFleet& fleet) {
        return fleet.PlayerName == _data->OwnerName && fleet.HurtCount > 0;
    };
    HasToRepair.Raise(_data->IsOwner && (std::ranges::any_of(_data->AttackerFleet, hasToRepair) ||
                                         std::ranges::any_of(_data->DefenserFleet, hasToRepair)));
}

void BattleReportMailUI::OnClickDetail() {
    HOTFIX(OnClickDetail);
    if (!_detailUI || !_data) return;
    // A side without an MVP passes on an empty name.
    const auto nameOf = [](const MailExtraData::PlayerFleet* mvp) { return mvp ? mvp->PlayerName : std::string(); };
    _detailUI->GetObject().SetActive(true);
    _detailUI->Init(_data->AttackerFleet, nameOf(_data->AttackerMVP()), _data->DefenserFleet,
                    nameOf(_data->DefenderMVP()), _equipUI, _isNPC);
}

void BattleReportMailUI::OnClickRepair() {
    HOTFIX(OnClickRepair);
    // The windows are closed only if the camera call reports success; otherwise the player stays
    // in the mail.
    if (MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(ConstantDefine::MaintenanceId, true, true,
                                                                UIName::BuildingFocusUI))
        Utility::UI::UIManager::Instance()->DestroyAllBacktrack();
}

// Replays.

void BattleReportMailUI::OnClickBattleReport() {
    HOTFIX(OnClickBattleReport);
    if (!_data) return;
    const auto& defenders = _data->DefenserFleet;
    // There is nothing to play without defenders, or with a single one who brought no ships. Two
    // defenders without ships would still pass this test.
    if (defenders.empty() || (defenders.size() == 1 && defenders.front().FleetCount == 0))
        return HintManager::PushHintMessage("{UI_Report_Notplayable}");
    // Without remoteReport no request is sent; this is checked before an earlier request is
    // dropped.
    if (!_data->remoteReport) return HintManager::PushHintMessage(NoReplayBecause("01"));
    // An earlier request has to go before the field is overwritten, or its answer would arrive as
    // if it belonged to this one.
    DropRequest();
    _webRequest = Engine::Service<Engine::Web>().Send({.url = PlayBackAddress(), .timeout = WebTimeOut});
    _webRequest->onDone = {this, &BattleReportMailUI::OnGetPlayBackHttpFinish};
}

std::string BattleReportMailUI::PlayBackAddress() const {
    HOTFIX(PlayBackAddress);
    // The folders follow a clock without daylight saving. A report may come from anybody, with any time.
    const std::int64_t time = std::clamp<std::int64_t>(_data->timestamp, 0, std::int64_t(1) << 37);
    // The five hours can change the date as well: 1704067200 is midnight on 1 January 2024 in UTC
    // and gives the folder "20231231/19". The upper bound of the time lies in the year 6325, so
    // the year keeps four digits.
    const Core::DateTime hour = Core::DateTime::FromUnixSeconds(time).AddHours(-5);
    const auto* const setting = ReplaySetting::Instance();
    // The order must match the places of WEB_REQUEST_FORMAT: the host comes last here, as place 5,
    // though it stands first in the address. Without a ReplaySetting the host is left empty.
    return Core::Format(WEB_REQUEST_FORMAT, _data->day,
                        Core::Format("{0}{1:00}{2:00}/{3:00}", hour.Year(), hour.Month(), hour.Day(), hour.Hour()),
                        _data->gameId, Engine::LowerCase(_data->version), _data->BattleID,
                        setting ? setting->host.Get() : std::string());
}

void BattleReportMailUI::DropRequest() {
    HOTFIX(DropRequest);
    // The field is emptied before Cancel runs, so nothing reached from there finds the old request
    // in it. With no request this does nothing.
    if (const auto request = std::exchange(_webRequest, nullptr)) request->Cancel();
}

void BattleReportMailUI::OnGetPlayBackHttpFinish() {
    HOTFIX(OnGetPlayBackHttpFinish);
    // Taking the request out of the field marks the fetch as over, while the local pointer keeps
    // it alive until its body has been read.
    const auto request = std::exchange(_webRequest, nullptr);
    if (!request) return Debug::LogError("OnGetPlayBackHttpFinish if (_webRequest == null)");
    if (request->Result() != Engine::WebResult::Success) {
        Debug::LogError(request->Error());
        return HintManager::PushHintMessage(NoReplayBecause("05"));
    }
    std::shared_ptr<Wire::PlaybackPacket> packet;
    // A body that cannot be decoded leaves the packet null, so it meets the same check as a packet
    // without armies.
    try {
        packet = Protocol::Decode<Wire::PlaybackPacket>(request->Body());
    } catch (const Protocol::Error&) {
    }
    // Some servers answer with an error's text in place of a missing file.
    if (!packet || packet->allArmy.empty()) {
        // The start of the body is logged, at most 1000 characters, so that a server's error text
        // can be read there.
        Debug::Log(request->Body().substr(0, 1000), LogTag::Designer);
        return HintManager::PushHintMessage(NoReplayBecause("02"));
    }
    PlayIfSameVersion(*packet, NoReplayBecause("03"));
}

void BattleReportMailUI::OnReceieveBattlePlayBackData(const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE& response) {
    HOTFIX(OnReceieveBattlePlayBackData, response);
    // This way gives the plain hint without a code, which sets it apart from the failures of the
    // web fetch.
    if (response.playback)
        PlayIfSameVersion(*response.playback, NoReplay);
    else
        HintManager::PushHintMessage(NoReplay);
}

void BattleReportMailUI::PlayIfSameVersion(const Wire::PlaybackPacket& packet, const std::string& hintIfNot) {
    HOTFIX(PlayIfSameVersion, packet, hintIfNot);
    // The versions must be equal; a newer packet is refused just like an older one.
    if (packet.versionNumber == BattleModuleFactory::MODULE_VERSION) return DoPlayBack(packet.allArmy);
    Debug::LogWarningFormat("播放版本與本地端版本不同 不可以播放 {0} , {1}", packet.versionNumber.Value(),
                            BattleModuleFactory::MODULE_VERSION);
    HintManager::PushHintMessage(hintIfNot);
}

void BattleReportMailUI::DoPlayBack(const Armies& allArmyList) {
    HOTFIX(DoPlayBack, allArmyList);
    if (!_data) return;
    // A side counts as a player alone with exactly one fleet; with none or several it goes by its
    // alliance.
    const auto single = [](const auto& fleets) { return fleets.size() == 1 ? &fleets.front() : nullptr; };
    Utility::Scene::SceneValues values{{"AllArmyList", Engine::MakeData(allArmyList)}};
    // The key is absent for a battle between players, so its reader must take absence as false.
    if (_isNPC) values["IsNPC"] = Engine::MakeData(true);
    // An NPC attacker is named after its MVP even when it has several fleets. If there is no MVP,
    // NameSide falls back on the alliance's name and flag.
    NameSide(values, "Attacker", _isNPC ? _data->AttackerMVP() : single(_data->AttackerFleet),
             Core::Format("{0}{1}", _data->AttackerGuildShortName, _data->AttackerGuildName), _data->AttackerFlag);
    NameSide(values, "Defender", single(_data->DefenserFleet),
             Core::Format("{0}{1}", _data->DefenderGuildShortName, _data->DefenderGuildName), _data->DefenderFlag);
    // Camp and outcome are both taken from the view of the mail's owner, as in ShowOutcome.
    values["ReaderCamp"] = Engine::MakeData(_data->GetPlayerCamp(_data->OwnerName));
    values["WinOrLose"] = Engine::MakeData(_data->IsWin(_data->OwnerName));
    SceneManager::Instance()->LoadScene(Utility::Scene::SceneType::BattleScene,
                                        Utility::Scene::MakeSceneBundle(std::move(values)));
}

// For developers.

void BattleReportMailUI::OnBattleReportID() {
    HOTFIX(OnBattleReportID);
    if (!_data) return;
    const std::string id = std::to_string(_data->BattleID);
    // The number replaces the description until the next Init writes it again.
    DescriptionText->SetStringKey(id);
    HintManager::PushHintMessage(id);
}

void BattleReportMailUI::OnDebugInfo(bool previous, bool current) {
    HOTFIX(OnDebugInfo, previous, current);
    // The text is emptied when the switch goes off, so the numbers do not stay on view for
    // players.
    DebugInfo->SetText(current ? Core::Format("MailID {0}\nBattleID {1}\n", _mailID, _data->BattleID) : "");
}
