/*
 * Loads the link tables: fan pages and forum pages per language, and the places where items come
 * from. A reload sorts the places by source group, which GetLinkList then searches.
 */
#include "tables/player/LinkSettings.h"

#include "tables/player/LanguageSettings.h"
#include "tables/world/StageSettings.h"

namespace TableManager {

namespace {

constexpr int StageLink = 1;

}  // namespace

FanGroupSettings::FanGroupSettings()
    : Table("FanGroup.bytes", {{"ID", &Row::ID},
                               {"Language", &Row::Language, LanguageSettings::Has},
                               {"Content", &Row::Content},
                               {"URL", &Row::URL}}) {}

ForumSettings::ForumSettings()
    : Table("forum.bytes", {{"ID", &Row::ID},
                            {"Language", &Row::Language, LanguageSettings::Has},
                            {"Content", &Row::Content},
                            {"URL", &Row::URL}}) {}

// Parameter1 depends on Type, so its check looks at the whole row: a stage link must find its
// stage, and any other kind passes with whatever number it holds.
SourceLinkSettings::SourceLinkSettings()
    : Table("SourceLink.bytes",
            {{"SourceLinkID", &Row::SourceLinkID},
             {"Type", &Row::Type},
             {"Parameter1", &Row::Parameter1, [](const Row& row) { return row.Type != StageLink || row.Stage(); }},
             {"Parameter2", &Row::Parameter2}}) {}

const PVEStageSetting* SourceLinkSetting::Stage() const {
    return Type == StageLink ? PVEStageSettings::Get(Parameter1) : nullptr;
}

// The group is part of the id, so link 1203 is place 3 of group 12.
void SourceLinkSettings::OnReload() {
    _byGroup.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.SourceLinkID); });
}

}  // namespace TableManager
