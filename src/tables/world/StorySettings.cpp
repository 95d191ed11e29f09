/*
 * Binds the columns of the story, speaker and cut-scene tables to the fields of their rows. A
 * third entry at a column marks a text key or gives the Has of the table that its ids lead to.
 * Story lines also get an index by StoryId, through which both HasStory and GetLogByGroupId go.
 */
#include "tables/world/StorySettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

StoryLogSettings::StoryLogSettings()
    : Table("StoryLog.bytes", {{"Id", &Row::Id},
                               {"StoryId", &Row::StoryId},
                               {"Side", &Row::Side},
                               {"SpeakerId", &Row::SpeakerId, StoryRoleSettings::Has},
                               {"Content", &Row::Content, TextKey},
                               {"CameraEvent", &Row::CameraEvent}}) {}

RowList<StoryLogSetting> StoryLogSettings::FindStory(int gid) {
    // The groups are built from all rows when first needed and then kept, so later calls only look
    // the story up. A story without lines gives null, which both callers take to mean that there
    // is no such story.
    const auto& stories = GetInstance()._byStory.Get<StoryLogSettings>([] {
        RowGroups<Row> groups;
        groups.Rebuild(GetAll(), [](const Row& row) { return row.StoryId; });
        return groups;
    });
    return stories.Find(gid);
}

// Nothing is cleared first: lines already in the queue stay in front, and an unknown story leaves
// it as it was. The queue takes pointers to rows, not copies, so the rows must outlive their use.
void StoryLogSettings::GetLogByGroupId(int gid, std::queue<const StoryLogSetting*>& queue) {
    if (const RowList<Row> story = FindStory(gid))
        for (const Row* line : *story) queue.push(line);
}

StoryRoleSettings::StoryRoleSettings()
    : Table("StoryRole.bytes", {{"Id", &Row::Id},
                                {"RoleName", &Row::RoleName, TextKey},
                                {"RolePortraitID", &Row::RolePortraitID, IconResourcesSettings::Has},
                                {"RolePic", &Row::RolePic},
                                {"RoleInfo", &Row::RoleInfo, TextKey},
                                {"Gender", &Row::Gender}}) {}

CutsceneIndexSettings::CutsceneIndexSettings()
    : Table("CutsceneIndex.bytes", {{"CutsceneIndexID", &Row::CutsceneIndexID},
                                    {"CutsceneResources", &Row::CutsceneResources, CutsceneResourcesSettings::Has},
                                    {"ShipID", &Row::ShipID, ShipSettings::Has},
                                    {"WeaponCount", &Row::WeaponCount},
                                    {"PartID", &Row::PartID, PartBaseSettings::Has},
                                    {"DelaySecond", &Row::DelaySecond}}) {}

CutsceneResourcesSettings::CutsceneResourcesSettings()
    : Table("CutsceneResources.bytes", {{"ID", &Row::ID}, {"Path", &Row::Path}}) {}

}  // namespace TableManager
