/*
 * Keeps the player's captains and medals in step with the server and turns events and commands
 * into requests. DoInitProcess sends the load, OnLoad fills both groups, and later notices change
 * single records. The values of port skills are mirrored in PlayerSystem, with no note here of
 * what was added. A captain's bonuses must therefore come off while his record still has the old
 * quality and skills, and go on again after the change. The badge count is worked out anew from
 * both groups after a change to either.
 */
#include "captains/CaptainSystem.h"

#include "account/sdk/AppsFlyerEvent.h"
#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "app/subsystems/SubsystemClasses.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/CountUpTo.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/CaptainEvents.h"
#include "events/properties/PropertyManager.h"
#include "items/ItemSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "services/input/LocalPmCmdEvent.h"
#include "tables/ships/CaptainSettings.h"

using OrvSdk::AppsFlyerEvent;

REGISTER_SUBSYSTEM(CaptainSystem);

namespace {

/// Null unless the skill serves the whole port and has a value at the index.
const TableManager::CaptainSkillSetting* FindPortSkill(int skillID, int index) {
    // The index must lie from 0 to 4, one place for each quality from 1 to 5. Callers get the same
    // null for an unknown skill, a fleet skill and a bad index, and then do nothing.
    const auto* const skill = TableManager::CaptainSkillSettings::Get(skillID);
    return skill && skill->Type == Captain::PortSkillType && index >= 0 && index < Captain::MaxQuality ? skill
                                                                                                       : nullptr;
}

int ValueIndexOf(const Captain& captain) {
    // Quality 1 gives 0 and quality 5 gives 4. Quality 0 or less gives -1, which FindPortSkill
    // turns down, so such a captain adds no bonus.
    return std::max(captain.Quality, 0) - 1;
}

// Throws when the word is no number. The command handlers convert their words before they act, so
// a bad word ends the command with nothing sent or deleted.
int NumberIn(const std::string& word) {
    const auto number = Core::ParseInteger<int>(word);
    if (!number) throw std::invalid_argument("\"" + word + "\" is no number");
    return *number;
}

}  // namespace

CaptainSystem::CaptainSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
    AddDependencySubsystemId(SubsystemType::TableSystem);
}

// Suits events whose CaptainID is all that the request needs; AddExpCaptainEvent carries more and
// gets its own listener. The listener is registered under this object, by which OnDetached finds
// it again.
template <class Event>
void CaptainSystem::ListenFor(void (CaptainSystem::*request)(int captainID)) {
    usedEventSystem().RegisterListenerWithObject<Event>(
        [this, request](const Event& event) { (this->*request)(event.CaptainID); }, this);
}

void CaptainSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&CaptainSystem::OnLoad);
    Handle(&CaptainSystem::OnAnswer<Wire::MSG_GS2CL_HIRE_CAPTAIN_RESPONSE>);
    Handle(&CaptainSystem::OnAnswer<Wire::MSG_GS2CL_UPGRADE_CAPTAIN_RESPONSE>);
    Handle(&CaptainSystem::OnAnswer<Wire::MSG_GS2CL_REFRESH_CAPTAIN_SKILL5_CANDIDATE_RESPONSE>);
    Handle(&CaptainSystem::OnAnswer<Wire::MSG_GS2CL_REPLACE_CAPTAIN_SKILL5_RESPONSE>);
    Handle(&CaptainSystem::OnAnswer<Wire::MSG_GS2CL_PROMOTE_CAPTAIN_RESPONSE>);
    Handle(&CaptainSystem::OnRecvNotifyCaptainMessage);
    Handle(&CaptainSystem::OnMedalNotify);

    EventSystem& bus = usedEventSystem();
    ListenFor<HireCaptainEvent>(&CaptainSystem::Hire);
    ListenFor<UpgradeCaptainEvent>(&CaptainSystem::Upgrade);
    ListenFor<RankUpCaptainEvent>(&CaptainSystem::RankUp);
    bus.RegisterListenerWithObject<AddExpCaptainEvent>(
        [this](const AddExpCaptainEvent& event) { AddExp(event.CaptainID, event.ItemID, event.ItemAmount); }, this);
    ListenFor<RandomSkillCaptainEvent>(&CaptainSystem::RandomSkill);
    ListenFor<ReplaceSkillCaptainEvent>(&CaptainSystem::ReplaceSkill);

    usedPropertyManager().AddProperty(PropertyKey::CaptainHintCount, _captainHintCount);
    // One handler serves all these words and tells them apart by the key of the event. A new
    // command needs its word here and a branch in OnLocalPmCommand.
    for (const char* const word :
         {"hirecaptain", "upgradecaptain", "addcaptainexp", "buymedal", "randomskill", "replaceskill"})
        bus.RegisterListenerWithTagAndObject(&CaptainSystem::OnLocalPmCommand, this, std::string(word));
    bus.RegisterListenerWithObject(&CaptainSystem::OnPmCommand, this);
}

void CaptainSystem::OnDetached() {
    HOTFIX(OnDetached);
    // The listeners hold a bare pointer to this object, so they have to go before it does.
    usedEventSystem().UnregisterAll(this);
    usedPropertyManager().RemoveProperty(PropertyKey::CaptainHintCount);
}

void CaptainSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Makes DoInitProcess ask for a new load. The captains of the earlier connection stay readable
    // until OnLoad replaces them, but their bonuses no longer count as added, which is what a
    // false _LoadedCaptain tells the code that would remove them.
    _sendLoadCaptain = _LoadedCaptain = false;
    _hired.clear();
}

bool CaptainSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The flag is set in the same step that reads it, so calls made while the answer is pending
    // send no second load. Initialisation is done only once OnLoad has taken the lists.
    if (!std::exchange(_sendLoadCaptain, true)) Load<Wire::MSG_CL2GS_LOAD_CAPTAINS_REQUEST>();
    return _LoadedCaptain;
}

void CaptainSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void CaptainSystem::OnLoad(const Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE& response) {
    HOTFIX(OnLoad, response);
    if (response.nResult != EErrorCode::eEC_Success) return SetReady(true);
    // The bonuses of an earlier connection went with the reset of the attributes.
    if (_LoadedCaptain) RemoveCaptainsAbility();
    // Drops the old records, and with them the qualities and skills by which their bonuses could
    // be found, so the removal has to stand before this.
    _captains.Load(response.captains);
    _medals.Load(response.medals);
    RefreshCaptainHintCount();
    AddCaptainsAbility();
    // From here on, the bonuses of the held captains are in place, and a notice or a deletion has
    // to take them off.
    _LoadedCaptain = true;
    AppsFlyerEvent::CheckCaptainNumAppsFlyerEvent();
    if (!IsReady()) return;
    // He plays already, and a window may be open.
    for (const auto& [id, captain] : _captains.CaptainDict) {
        usedEventSystem().SendEvent(AddCaptainNotifyEvent::Allocate(captain));
        usedEventSystem().SendEvent(CaptainNotifyEvent::Allocate(captain));  // some windows show one whom he knew
    }
    for (const auto& [id, medal] : _medals.MedalDict) usedEventSystem().SendEvent(MedalNotifyEvent::Allocate(medal));
}

void CaptainSystem::OnRecvNotifyCaptainMessage(const Wire::MSG_GS2CL_MODIFY_CAPTAIN_NOTIFY& notify) {
    HOTFIX(OnRecvNotifyCaptainMessage, notify);
    // Before the load there are no bonuses to exchange, and the load would replace the record
    // anyway.
    if (!_LoadedCaptain) return Debug::LogWarning("OnRecvNotifyCaptainMessage _LoadedCaptain == false");
    if (!notify.captain) return Debug::LogError("A notice of a captain names none");
    const auto held = GetCaptain(notify.captain->id);
    // UpdateCaptain changes this same object, so the old bonus must go first. When quality rises
    // from 2 to 3, index 1 is removed here and index 2 added below; after the update, index 2
    // would be removed and the bonus of index 1 would stay for good.
    if (held) RemoveCaptainAbility(*held);
    const auto captain = _captains.UpdateCaptain(*notify.captain);
    if (!captain) return;
    // His arrival ends the wait that Hire began.
    _hired.erase(captain->ID);
    AddCaptainAbility(*captain);
    RefreshCaptainHintCount();
    // By now this pointer leads to the updated record too; it serves only to tell a captain
    // already known from a new one.
    if (held)
        usedEventSystem().SendEvent(CaptainNotifyEvent::Allocate(captain));
    else
        usedEventSystem().SendEvent(AddCaptainNotifyEvent::Allocate(captain));
    AppsFlyerEvent::CheckCaptainNumAppsFlyerEvent();
}

void CaptainSystem::OnMedalNotify(const Wire::MSG_GS2CL_MODIFY_MEDAL_NOTIFY& notify) {
    HOTFIX(OnMedalNotify, notify);
    if (!notify.medal) return Debug::LogError("A notice of medals names none");
    // UpdateMedal hands back the shared record with its new count, also for a captain who is not
    // hired. Medals carry no bonuses, so nothing has to be taken off first.
    usedEventSystem().SendEvent(MedalNotifyEvent::Allocate(_medals.UpdateMedal(*notify.medal)));
    RefreshCaptainHintCount();
}

std::shared_ptr<Captain> CaptainSystem::GetCaptain(int captainID) const {
    HOTFIX(GetCaptain, captainID);
    const auto found = _captains.CaptainDict.find(captainID);
    return found == _captains.CaptainDict.end() ? nullptr : found->second;
}

std::shared_ptr<Medal> CaptainSystem::GetMedal(int captainID) const {
    HOTFIX(GetMedal, captainID);
    return _medals.GetMedal(captainID);
}

int CaptainSystem::CaptainPower() const {
    HOTFIX(CaptainPower);
    // Summing in 64 bits keeps many large powers from overflowing on the way; the total itself
    // must fit an int.
    std::int64_t power = 0;
    for (const auto& [id, captain] : _captains.CaptainDict) power += captain->Power();
    return int(power);
}

bool CaptainSystem::IsCaptainUsing(int captainID) const {
    HOTFIX(IsCaptainUsing, captainID);
    const auto captain = GetCaptain(captainID);
    return !captain || captain->IsUsing();
}

bool CaptainSystem::IsCaptainRankUp(const Captain& captain) {
    HOTFIX(IsCaptainRankUp, captain);
    return captain.IsLevelLimit() && IsCaptainRankUpItem(captain);
}

bool CaptainSystem::IsCaptainRankUpItem(const Captain& captain) {
    HOTFIX(IsCaptainRankUpItem, captain);
    auto* const items = GetOtherSystem<ItemSystem>();
    // IsRankUpItemEnough is true at the last rank as well, where there is no cost. Asking for the
    // cost first makes the answer false there.
    return items && captain.GetRankUpItemDict() &&
           captain.IsRankUpItemEnough([items](int itemId) { return items->GetItemAmount(itemId); });
}

void CaptainSystem::RefreshCaptainHintCount() {
    HOTFIX(RefreshCaptainHintCount);
    int count = 0;
    // Goes through the table and not the player's captains, so that those he could hire are
    // counted too. They have quality 0, and a missing medal record means 0 medals.
    for (const auto& row : TableManager::CaptainSettings::GetAll()) {
        const auto medal = GetMedal(row.CaptainID);
        const auto captain = GetCaptain(row.CaptainID);
        // Has to come before the comparison, since the best quality has no next one to pay for.
        if (captain && captain->IsMaxQuality()) continue;
        if ((medal ? medal->Count : 0) >= Captain::GetUpgradeMedalAmount(captain ? captain->Quality : 0)) ++count;
    }
    _captainHintCount.SetValue(count);
}

bool CaptainSystem::CheckCaptainQuality(int quality, int count, int& progress) const {
    HOTFIX(CheckCaptainQuality, quality, count, progress);
    // Each captain who is good enough adds 1. With a count of 3, two such captains give progress 2
    // and false; with four, the loop stops at the third with progress 3 and true. A count of 0 is
    // met even without captains.
    return CountUpTo(count, progress, _captains.CaptainDict,
                     [quality](const auto& entry) { return entry.second->Quality >= quality; });
}

bool CaptainSystem::CheckCaptainCount(int count, int& progress) const {
    HOTFIX(CheckCaptainCount, count, progress);
    return CountUpTo(count, progress, _captains.CaptainDict, [](const auto&) { return 1; });
}

template <class Request>
void CaptainSystem::RequestFor(int captainID) {
    const auto request = std::make_shared<Request>();
    // Only the latest id is kept, whatever the kind of request, so a refusal that names no captain
    // is put down to that one.
    request->captainId = _lastRequested = captainID;
    SendAndShowLoadingMask(request);
}

template <class Response>
void CaptainSystem::OnAnswer(const Response& response) {
    if (response.nResult == EErrorCode::eEC_Success) return;
    const int captainID = response.captainId.Specified() ? response.captainId.Value() : _lastRequested;
    // A refusal of another kind says nothing about a hire that is still pending, so only this
    // answer ends the wait.
    if constexpr (std::is_same_v<Response, Wire::MSG_GS2CL_HIRE_CAPTAIN_RESPONSE>) _hired.erase(captainID);
    usedEventSystem().SendEvent(CaptainRequestRefusedEvent::Allocate(captainID));
}

void CaptainSystem::Hire(int captainID) {
    HOTFIX(Hire, captainID);
    // Noted before the request goes out. The mark lasts until the captain's notice, a refusal or a
    // new connection removes it.
    _hired.insert(captainID);
    RequestFor<Wire::MSG_CL2GS_HIRE_CAPTAIN_REQUEST>(captainID);
}

void CaptainSystem::Upgrade(int captainID) {
    HOTFIX(Upgrade, captainID);
    RequestFor<Wire::MSG_CL2GS_UPGRADE_CAPTAIN_REQUEST>(captainID);
    AppsFlyerEvent::CheckCaptainLevelUpAppsFlyerEvent();
}

void CaptainSystem::RankUp(int captainID) {
    HOTFIX(RankUp, captainID);
    RequestFor<Wire::MSG_CL2GS_PROMOTE_CAPTAIN_REQUEST>(captainID);
    AppsFlyerEvent::CheckCaptainRankUpAppsFlyerEvent();
}

void CaptainSystem::RandomSkill(int captainID) {
    HOTFIX(RandomSkill, captainID);
    RequestFor<Wire::MSG_CL2GS_REFRESH_CAPTAIN_SKILL5_CANDIDATE_REQUEST>(captainID);
}

void CaptainSystem::ReplaceSkill(int captainID) {
    HOTFIX(ReplaceSkill, captainID);
    RequestFor<Wire::MSG_CL2GS_REPLACE_CAPTAIN_SKILL5_REQUEST>(captainID);
}

// Feeding is the use of an item, so it goes through ItemSystem with the captain's id as the only
// integer parameter. It leaves _lastRequested alone, and a failure to send is just logged: no
// refusal event follows from here.
void CaptainSystem::AddExp(int captainID, int itemID, int amount) {
    HOTFIX(AddExp, captainID, itemID, amount);
    const auto parameters = std::make_shared<Wire::Parameters>();
    parameters->iParams = {captainID};
    const TableManager::ConditionSetting* failedCondition = nullptr;
    auto* const items = GetOtherSystem<ItemSystem>();
    if (!items || !items->SendUseItem(itemID, failedCondition, amount, parameters))
        Debug::LogErrorFormat("use item failed !!!! id : {0}", itemID);
}

void CaptainSystem::AddCaptainsAbility() {
    HOTFIX(AddCaptainsAbility);
    for (const auto& [id, captain] : _captains.CaptainDict) AddCaptainAbility(*captain);
}

void CaptainSystem::RemoveCaptainsAbility() {
    HOTFIX(RemoveCaptainsAbility);
    for (const auto& [id, captain] : _captains.CaptainDict) RemoveCaptainAbility(*captain);
}

void CaptainSystem::AddCaptainAbility(const Captain& captain) {
    HOTFIX(AddCaptainAbility, captain);
    // The list may hold fleet skills too, which FindPortSkill drops further down.
    // RemoveCaptainAbility walks the same list with the same index, and the two must stay alike
    // for the bonuses to cancel out.
    for (const int skill : captain.GetSkillList(true)) AddCaptainAbility(skill, ValueIndexOf(captain));
}

void CaptainSystem::RemoveCaptainAbility(const Captain& captain) {
    HOTFIX(RemoveCaptainAbility, captain);
    // Reads the skills and quality that the record has now, so it must run before the record is
    // updated or deleted.
    for (const int skill : captain.GetSkillList(true)) RemoveCaptainAbility(skill, ValueIndexOf(captain));
}

// Calling this twice adds the bonus twice. Each call needs one removal with the same skill and
// index, as PlayerSystem is given nothing else to tell the bonuses apart.
void CaptainSystem::AddCaptainAbility(int skillID, int index) {
    HOTFIX(AddCaptainAbility, skillID, index);
    auto* const player = GetOtherSystem<PlayerSystem>();
    if (const auto* const skill = FindPortSkill(skillID, index); skill && player)
        player->AddAbility(skill->Ability, index);
}

void CaptainSystem::RemoveCaptainAbility(int skillID, int index) {
    HOTFIX(RemoveCaptainAbility, skillID, index);
    auto* const player = GetOtherSystem<PlayerSystem>();
    if (const auto* const skill = FindPortSkill(skillID, index); skill && player)
        player->RemoveAbility(skill->Ability, index);
}

void CaptainSystem::OnLocalPmCommand(const LocalPmCmdEvent& event) {
    HOTFIX(OnLocalPmCommand, event);
    const std::vector<std::string>& words = event.paramList;
    if (words.empty()) return;
    if (event.cmdKey == "hirecaptain")
        Hire(NumberIn(words[0]));
    else if (event.cmdKey == "upgradecaptain")
        Upgrade(NumberIn(words[0]));
    else if (event.cmdKey == "addcaptainexp" && words.size() >= 3)
        AddExp(NumberIn(words[0]), NumberIn(words[1]), NumberIn(words[2]));
    else if (event.cmdKey == "randomskill")
        RandomSkill(NumberIn(words[0]));
    else if (event.cmdKey == "replaceskill")
        ReplaceSkill(NumberIn(words[0]));
    else if (event.cmdKey == "buymedal")
        Debug::LogWarning("Medals cannot be bought");
}

void CaptainSystem::OnPmCommand(const PmCmdEvent& event) {
    HOTFIX(OnPmCommand, event);
    if (EErrorCode(event.result) != EErrorCode::eEC_Success) return;
    // The words delcaptain and 12 take away captain 12; delcaptain and 0 take away all.
    if (event.param.size() < 2 || event.param[0] != "delcaptain") return;
    const int captainID = NumberIn(event.param[1]);
    if (captainID == 0) {
        // After a new connection the old captains are still held, but their bonuses went with the
        // attributes. Removing them before the load would take off what is not there.
        if (_LoadedCaptain) RemoveCaptainsAbility();
        _captains.DeleteAllCaptain();
    } else {
        // The bonuses come off first, because the skills can no longer be looked up once the
        // record has left the group.
        if (const auto captain = GetCaptain(captainID); captain && _LoadedCaptain) RemoveCaptainAbility(*captain);
        _captains.DeleteCaptain(captainID);
    }
    RefreshCaptainHintCount();
    usedEventSystem().SendEvent(DeleteCaptainNotifyEvent::Allocate(captainID));
}
