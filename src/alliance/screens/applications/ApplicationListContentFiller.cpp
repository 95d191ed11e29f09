/*
 * Keeps the list of applicants and the rows that show it. SetData brings the whole list, and
 * events then add, replace or remove single players by their id. Each such change alters _listData
 * first, then passes it to the rows through AddApplicants and ends with an update of the rows.
 * Removal after an admission and after a withdrawal share DeleteListPlayerData.
 */
#include "alliance/screens/applications/ApplicationListContentFiller.h"

#include <algorithm>

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/applications/ApplicationsListItem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/types/EnumNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(ApplicationListContentFiller);

namespace {

// Serves as the projection for the searches below. Records are compared by player id, since two
// messages about one player need not share a pointer.
std::uint64_t IdOfApplicant(const ApplicationListContentFiller::Applicant& applicant) {
    return applicant->u64PlayerId;
}

}  // namespace

void ApplicationListContentFiller::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&ApplicationListContentFiller::OnRecvVerifyPlayerEvent);
    RegisterListener(&ApplicationListContentFiller::OnRecvPlayerApplicationEvent);
    RegisterListener(&ApplicationListContentFiller::OnRecvPlayerCancelEvent);
}

void ApplicationListContentFiller::SetData(std::vector<Applicant> applicants) {
    HOTFIX(SetData, applicants);
    _listData = std::move(applicants);
    AddApplicants();
    _rows.Update();
}

void ApplicationListContentFiller::Clear() {
    HOTFIX(Clear);
    _listData.clear();
    // NothingObj is not touched here; it keeps its state until AddApplicants next runs.
    _rows.Show();
}

void ApplicationListContentFiller::AddApplicants() {
    HOTFIX(AddApplicants);
    _rows.Add(*itemTemplate, _listData, &ApplicationsListItem::SetData);
    // The notice for an empty list is set with the rows, so it also appears when the last
    // applicant is removed.
    NothingObj->SetActive(_listData.empty());
}

void ApplicationListContentFiller::DeleteListPlayerData(std::uint64_t playerId) {
    HOTFIX(DeleteListPlayerData, playerId);
    const auto found = std::ranges::find(_listData, playerId, &IdOfApplicant);
    // The id may not be in the list, for instance if the player was removed before. Erasing the
    // end iterator would be undefined behaviour.
    if (found != _listData.end()) _listData.erase(found);
    AddApplicants();
    _rows.Update();
}

void ApplicationListContentFiller::OnRecvPlayerApplicationEvent(const PlayerApplicationEvent& event) {
    HOTFIX(OnRecvPlayerApplicationEvent, event);
    // A player who is already listed gets his new record in the same place, so applying again
    // neither adds a second row nor moves him.
    const auto found = std::ranges::find(_listData, event.verifyPlayerData->u64PlayerId.Value(), &IdOfApplicant);
    if (found == _listData.end())
        _listData.push_back(event.verifyPlayerData);
    else
        *found = event.verifyPlayerData;
    AddApplicants();
    _rows.Update();
}

void ApplicationListContentFiller::OnRecvPlayerCancelEvent(const PlayerCancelApplicationEvent& event) {
    HOTFIX(OnRecvPlayerCancelEvent, event);
    DeleteListPlayerData(event.PlayerId);
}

void ApplicationListContentFiller::OnRecvVerifyPlayerEvent(const VerifyPlayerEvent& event) {
    HOTFIX(OnRecvVerifyPlayerEvent, event);
    using enum EGuildResultVerify;
    if (event.VerifyResult == eGRV_SuccessReject) return;  // the server withdraws him
    if (event.VerifyResult != eGRV_Success)
        return Debug::LogErrorFormat("VerifyPlayer Fail ErroeCode:{0}", Core::EnumText(event.VerifyResult));
    // Only a successful admission gets this far; after a failure the row remains. The hint below
    // needs the alliance's short name, but the removal does not wait for it.
    DeleteListPlayerData(event.PlayerId);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (guilds && guilds->GuildInfo())
        HintManager::PushHintMessage(
            "UI_Guild_Inform30", {Core::AsWritten(event.PlayerName), Core::AsWritten(guilds->GuildInfo()->ShortName)});
}
