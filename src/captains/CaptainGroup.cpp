/*
 * Keeps one shared record per captain id. UpdateCaptain changes a known record in place, so
 * whoever holds the pointer sees the change, while Load empties the map first and so builds new
 * records that older pointers no longer follow.
 */
#include "captains/CaptainGroup.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "tables/ships/CaptainSettings.h"

void CaptainGroup::Load(const std::vector<std::shared_ptr<Wire::CaptainInfo>>& captains) {
    HOTFIX(Load, captains);
    CaptainDict.clear();
    for (const auto& info : captains) {
        // The map was emptied above, so an id found here came earlier in the same list; its first
        // entry stays.
        if (CaptainDict.contains(info->id.Value()))
            Debug::LogErrorFormat("The captain {0} is listed twice", info->id.Value());
        else
            UpdateCaptain(*info);
    }
}

std::shared_ptr<Captain> CaptainGroup::UpdateCaptain(const Wire::CaptainInfo& captainInfo) {
    HOTFIX(UpdateCaptain, captainInfo);
    const int id = captainInfo.id;
    if (!TableManager::CaptainSettings::Get(id)) {
        Debug::LogErrorFormat("There is no captain {0}", id);
        return nullptr;
    }
    // Adds an empty entry for a new id, filled just below. The table check has to come first, or
    // an unknown id would leave a null in the map.
    std::shared_ptr<Captain>& captain = CaptainDict[id];
    if (captain)
        captain->Update(captainInfo);
    else
        captain = std::make_shared<Captain>(captainInfo);
    return captain;
}

void CaptainGroup::DeleteCaptain(int captainID) {
    HOTFIX(DeleteCaptain, captainID);
    CaptainDict.erase(captainID);
}

void CaptainGroup::DeleteAllCaptain() {
    HOTFIX(DeleteAllCaptain);
    CaptainDict.clear();
}
