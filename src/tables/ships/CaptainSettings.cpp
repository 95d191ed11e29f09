#include "tables/ships/CaptainSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainRankSettings.h"

namespace TableManager {

CaptainSettings::CaptainSettings()
    : Table("Captain.bytes", {{"CaptainID", &Row::CaptainID},
                              {"Name", &Row::Name, TextKey},
                              {"Info", &Row::Info, TextKey},
                              {"IconResources1", &Row::IconResources1, IconResourcesSettings::Has},
                              {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                              {"IconResources3", &Row::IconResources3, IconResourcesSettings::Has},
                              {"DynamicPic", &Row::DynamicPic},
                              {"CaptainSkill1", &Row::CaptainSkill1, CaptainSkillSettings::Has},
                              {"CaptainSkill2", &Row::CaptainSkill2, CaptainSkillSettings::Has},
                              {"CaptainSkill3", &Row::CaptainSkill3, CaptainSkillSettings::Has},
                              {"CaptainSkill4", &Row::CaptainSkill4, CaptainSkillSettings::Has},
                              {"Type", &Row::Type},
                              {"ShipType", &Row::ShipType},
                              {"CaptainRankUp", &Row::CaptainRankUp, HasRowsOf<CaptainRankUpSettings>},
                              {"SoundEngineEventKey", &Row::SoundEngineEventKey}}) {}

CaptainSkillSettings::CaptainSkillSettings()
    : Table("CaptainSkill.bytes", {{"CaptainSkillID", &Row::CaptainSkillID},
                                   {"Name", &Row::Name, TextKey},
                                   {"Type", &Row::Type},
                                   {"Icon", &Row::Icon, IconResourcesSettings::Has},
                                   {"Ability", &Row::Ability, AbilitySettings::Has},
                                   {"BasePower1", &Row::BasePower1},
                                   {"BasePower2", &Row::BasePower2},
                                   {"BasePower3", &Row::BasePower3},
                                   {"BasePower4", &Row::BasePower4},
                                   {"BasePower5", &Row::BasePower5}}) {}

CaptainSkillRandomSettings::CaptainSkillRandomSettings()
    : Table("CaptainSkillRandom.bytes",
            {{"CaptainSkillRandomID", &Row::CaptainSkillRandomID,
              [](const Row& row) { return CaptainSettings::Has(OwnerOf(row.CaptainSkillRandomID)); }},
             {"CaptainSkill", &Row::CaptainSkill, CaptainSkillSettings::Has},
             {"Weight", &Row::Weight}}) {}

}  // namespace TableManager
