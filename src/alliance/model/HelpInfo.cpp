/*
 * Keeps two maps of help requests by help id, one for the player's own and one for those of other
 * members. Load refills both, single requests are added or deleted as they come, and update
 * notices change only the count within a stored record. The records are shared pointers, so such a
 * change also shows in lists handed out earlier by GetMemberHelp.
 */
#include "alliance/model/HelpInfo.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"

namespace {

// The notice carries the new count itself, not a difference, so receiving it twice does no harm.
// Ids that are not in the map are skipped, since a request may already have been deleted.
void UpdateHelpCounts(Core::OrderedMap<int, HelpInfo::Help>& helps,
                      const std::vector<std::shared_ptr<Wire::GuildHelpCount>>& counts) {
    for (const auto& count : counts)
        if (const auto found = helps.find(count->helpId.Value()); found != helps.end())
            found->second->count = count->count;
}

}  // namespace

void HelpInfo::Load(const Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE& response) {
    HOTFIX(Load, response);
    // Adding never replaces a stored request, so without clearing first an old record would win
    // over the new one with the same id.
    _guildMemberHelpDic.clear();
    for (const Help& help : response.otherHelp) AddMemberHelp(help);
    _selfHelpDic.clear();
    for (const Help& help : response.ownHelp) AddSelfHelp(help);
}

void HelpInfo::AddSelfHelp(const Help& help) {
    HOTFIX(AddSelfHelp, help);
    if (help) _selfHelpDic.try_emplace(help->helpId, help);
}

void HelpInfo::UpdateSelfHelp(const Wire::MSG_GS2CL_GUILD_HELP_OWN_UPDATE_NOTIFY& notify) {
    HOTFIX(UpdateSelfHelp, notify);
    UpdateHelpCounts(_selfHelpDic, notify.helpCount);
}

void HelpInfo::DeleteSelfHelp(int helpId) {
    HOTFIX(DeleteSelfHelp, helpId);
    _selfHelpDic.erase(helpId);
}

EScheduleType HelpInfo::GetSelfHelp(int helpId) const {
    HOTFIX(GetSelfHelp, helpId);
    const auto found = _selfHelpDic.find(helpId);
    if (found != _selfHelpDic.end()) return found->second->scheduleType.As<EScheduleType>();
    Debug::LogWarningFormat("SelfHelp Not found helpId:{0}", helpId);
    // An unknown id still yields a usable value, so callers must be ready for eUnknown.
    return EScheduleType::eUnknown;
}

HelpInfo::Help HelpInfo::GetSelfHelp(EScheduleType type) const {
    HOTFIX(GetSelfHelp, type);
    // This is a walk through the whole map, as the key is the help id and not the job type. With
    // several requests of one type, the map's order decides.
    for (const auto& [helpId, help] : _selfHelpDic)
        if (help->scheduleType == type) return help;
    return nullptr;
}

void HelpInfo::AddMemberHelp(const Help& help) {
    HOTFIX(AddMemberHelp, help);
    if (help) _guildMemberHelpDic.try_emplace(help->helpId, help);
}

void HelpInfo::UpdateMemberHelp(const Wire::MSG_GS2CL_GUILD_HELP_UPDATE_NOTIFY& notify) {
    HOTFIX(UpdateMemberHelp, notify);
    UpdateHelpCounts(_guildMemberHelpDic, notify.helpCount);
}

void HelpInfo::DeleteMemberHelp(const Wire::MSG_GS2CL_GUILD_HELP_DELETE_NOTIFY& notify) {
    HOTFIX(DeleteMemberHelp, notify);
    for (const int helpId : notify.helpId) DeleteMemberHelp(helpId);
}

void HelpInfo::DeleteMemberHelp(int helpId) {
    HOTFIX(DeleteMemberHelp, helpId);
    _guildMemberHelpDic.erase(helpId);
}

void HelpInfo::DeleteMemberHelp() {
    HOTFIX(DeleteMemberHelp);
    _guildMemberHelpDic.clear();
}

std::vector<HelpInfo::Help> HelpInfo::GetMemberHelp() const {
    HOTFIX(GetMemberHelp);
    // The list is a copy, so a caller can delete requests while going through it; the records
    // themselves are still shared.
    std::vector<Help> list;
    for (const auto& [helpId, help] : _guildMemberHelpDic) list.push_back(help);
    return list;
}
