#include "tables/player/LinkSettings.h"

#include "tables/player/LanguageSettings.h"
#include "tables/world/StageSettings.h"

namespace TableManager {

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

SourceLinkSettings::SourceLinkSettings()
    : Table("SourceLink.bytes",
            {{"SourceLinkID", &Row::SourceLinkID},
             {"Type", &Row::Type},
             {"Parameter1", &Row::Parameter1,
              [](const Row& row) { return row.Type != 1 || PVEStageSettings::Has(row.Parameter1); }},
             {"Parameter2", &Row::Parameter2}}) {}

void SourceLinkSettings::OnReload() {
    _byGroup.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.SourceLinkID); });
}

}  // namespace TableManager
