/*
 * Keeps one shared medal record per captain id. Load empties the map and fills it through
 * UpdateMedal, the path that single notices take as well, which changes a known record in place.
 */
#include "captains/Medal.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"

void Medal::Update(const Wire::MedalInfo& medalInfo) {
    HOTFIX(Update, medalInfo);
    // A message without a count leaves the old one, while a count of 0 that was sent is taken.
    if (medalInfo.count.Specified()) Count = medalInfo.count;
}

std::shared_ptr<Medal> MedalGroup::GetMedal(int captainID) const {
    HOTFIX(GetMedal, captainID);
    const auto found = MedalDict.find(captainID);
    return found == MedalDict.end() ? nullptr : found->second;
}

void MedalGroup::Load(const std::vector<std::shared_ptr<Wire::MedalInfo>>& medals) {
    HOTFIX(Load, medals);
    MedalDict.clear();
    for (const auto& info : medals) {
        if (MedalDict.contains(info->id.Value()))
            Debug::LogErrorFormat("The medals of the captain {0} are listed twice", info->id.Value());
        else
            UpdateMedal(*info);
    }
}

std::shared_ptr<Medal> MedalGroup::UpdateMedal(const Wire::MedalInfo& medalInfo) {
    HOTFIX(UpdateMedal, medalInfo);
    std::shared_ptr<Medal>& medal = MedalDict[medalInfo.id.Value()];
    // A new record starts at 0 and keeps that if the message brings no count, so the result is
    // never null.
    if (!medal) medal = std::make_shared<Medal>(medalInfo.id, 0);
    medal->Update(medalInfo);
    return medal;
}
