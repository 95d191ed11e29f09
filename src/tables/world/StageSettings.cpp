/*
 * Binds the tables for chapters, player stages, stage buildings and computer opponents to their
 * rows, and holds the rules for stages: which ships may enter, how many stars a result earns and
 * which stages make up a chapter. Stars builds on SurvivalRate. The first stage of a chapter is
 * found through GetStagesByChaterId, which scans the table on each call, whereas the stage count
 * comes from groups that are built once and kept.
 */
#include "tables/world/StageSettings.h"

#include <algorithm>

#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/StorySettings.h"
#include "tables/world/WeaponSettings.h"

namespace TableManager {

namespace {

// Compares the StoryId of the log lines instead of asking the table for a row by id. The scan
// stops at the first match, and an id that no line carries costs a pass over the whole table.
bool HasStory(int id) {
    return std::ranges::any_of(StoryLogSettings::GetAll(),
                               [id](const StoryLogSetting& line) { return line.StoryId == id; });
}

}  // namespace

ChapterSettings::ChapterSettings()
    : Table("Chapter.bytes", {{"ChapterID", &Row::ChapterID},
                              {"Reward1", &Row::Reward1, RewardSettings::Has},
                              {"Reward2", &Row::Reward2, RewardSettings::Has},
                              {"Reward3", &Row::Reward3, RewardSettings::Has},
                              {"Name", &Row::Name, TextKey},
                              {"Background", &Row::Background, IconResourcesSettings::Has}}) {}

// A flag must be exactly 1; 0, 2 or a negative value forbids the type. A type without a case here
// is allowed, so a new kind of ship is let into every stage until it gets a flag and a case.
bool PVEStageSetting::AllowsShipType(EShipType type) const {
    switch (type) {
        case EShipType::ESubmarine:
            return UseSubmarineShip == 1;
        case EShipType::EDestroyer:
            return UseDestroyerShip == 1;
        case EShipType::EAircraftCarrier:
            return UseAirCarrierShip == 1;
        case EShipType::EBattleShip:
            return UseBattleShip == 1;
        default:
            return true;
    }
}

// Multiplies before dividing, because the division drops the fraction: 2 fleets of 3 give 200 / 3
// = 66, while 2 / 3 first would give 0. A stage without a fleet count yields 0 instead of dividing
// by zero.
int PVEStageSetting::SurvivalRate(int fleetsLeft) const {
    return MaxFleetCount > 0 ? fleetsLeft * 100 / MaxFleetCount : 0;
}

// Of 5 fleets, 4 left make 80 percent and 3 stars, 3 left make 60 and 2 stars, 1 left makes 20 and
// 1 star, and none left gives 0.
int PVEStageSetting::Stars(int fleetsLeft) const {
    const int rate = SurvivalRate(fleetsLeft);
    // The last step looks at the fleets and not at the rate, so one surviving fleet earns a star
    // even when the rate is 0 for want of a fleet count.
    return rate >= 80 ? 3 : rate >= 50 ? 2 : fleetsLeft > 0 ? 1 : 0;
}

// Three kinds of reference differ from the usual row id: the stories are matched by HasStory,
// Condition names a group and so uses HasGroup, and Precondition points back into this same table.
PVEStageSettings::PVEStageSettings()
    : Table("PVEStage.bytes", {{"StageId", &Row::StageId},
                               {"Chapter", &Row::Chapter, ChapterSettings::Has},
                               {"Unit", &Row::Unit},
                               {"Name", &Row::Name, TextKey},
                               {"Information", &Row::Information, TextKey},
                               {"BeginStory", &Row::BeginStory, HasStory},
                               {"EndStory", &Row::EndStory, HasStory},
                               {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                               {"Stamina", &Row::Stamina},
                               {"EXP", &Row::EXP},
                               {"RewardID", &Row::RewardID, RewardSettings::Has},
                               {"RewardID2", &Row::RewardID2, RewardSettings::Has},
                               {"Limit", &Row::Limit},
                               {"Precondition", &Row::Precondition, PVEStageSettings::Has},
                               {"CaptainEXP", &Row::CaptainEXP},
                               {"RaidsReward", &Row::RaidsReward, RewardSettings::Has},
                               {"MaxFleetCount", &Row::MaxFleetCount},
                               {"ArmySizeBase", &Row::ArmySizeBase},
                               {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                               {"UseBattleShip", &Row::UseBattleShip},
                               {"UseDestroyerShip", &Row::UseDestroyerShip},
                               {"UseSubmarineShip", &Row::UseSubmarineShip},
                               {"UseAirCarrierShip", &Row::UseAirCarrierShip}}) {}

// Groups the rows by Chapter and returns the size of one group. Because the groups are kept, this
// count and the length of GetStagesByChaterId come from different sources.
int PVEStageSettings::GetChapterStageNum(int chapterId) {
    const auto& chapters = GetInstance()._byChapter.Get<PVEStageSettings>([] {
        RowGroups<Row> groups;
        groups.Rebuild(GetAll(), [](const Row& row) { return row.Chapter; });
        return groups;
    });
    const RowList<Row> stages = chapters.Find(chapterId);
    // The lookup gives null for a chapter without stages, which counts as 0.
    return stages ? int(stages->size()) : 0;
}

// Goes by the smallest id, not by table order: stages listed as 12, 10, 11 give 10.
int PVEStageSettings::GetChapterFirstStageId(int chapterId) {
    const auto stages = GetStagesByChaterId(chapterId);
    // The empty case must be tested first, since min_element would then return the end iterator,
    // which can't be dereferenced. The elements are pointers, hence the second dereference to
    // reach StageId.
    return stages.empty() ? 1 : (*std::ranges::min_element(stages, {}, &Row::StageId))->StageId;
}

// Collects pointers to the table's own rows, not copies, so they are valid only as long as those
// rows are. An unknown chapter gives an empty vector.
std::vector<const PVEStageSetting*> PVEStageSettings::GetStagesByChaterId(int chapterId) {
    std::vector<const Row*> stages;
    for (const Row& row : GetAll())
        if (row.Chapter == chapterId) stages.push_back(&row);
    return stages;
}

// SkillIndex refers to a battle skill and UseMissileId to a row of the weapon index table.
// BuildingResource and TemplatePath are plain strings and carry no check.
PVEBuildingSettings::PVEBuildingSettings()
    : Table("PVEBuilding.bytes", {{"PVEBuildingID", &Row::PVEBuildingID},
                                  {"BuildingName", &Row::BuildingName, TextKey},
                                  {"BuildingInfo", &Row::BuildingInfo, TextKey},
                                  {"BuildingType", &Row::BuildingType},
                                  {"BuildingLevel", &Row::BuildingLevel},
                                  {"BuildingCount", &Row::BuildingCount},
                                  {"BuildingResource", &Row::BuildingResource},
                                  {"StartAngle", &Row::StartAngle},
                                  {"AttackAngle", &Row::AttackAngle},
                                  {"AttackPower", &Row::AttackPower},
                                  {"Armor", &Row::Armor},
                                  {"MaxHp", &Row::MaxHp},
                                  {"CoolDown", &Row::CoolDown},
                                  {"AttackRange", &Row::AttackRange},
                                  {"SearchRange", &Row::SearchRange},
                                  {"SkillIndex", &Row::SkillIndex, SkillSettings::Has},
                                  {"TemplatePath", &Row::TemplatePath},
                                  {"UseMissileId", &Row::UseMissileId, WeaponIndexSettings::Has}}) {}

// An opponent's fleet is reached in two steps: the ten army columns name PVPStageArmy rows, which
// in turn name ship groups.
PVPStageSettings::PVPStageSettings()
    : Table("PVPStage.bytes", {{"PVPStageId", &Row::PVPStageId},
                               {"CommanderName", &Row::CommanderName, TextKey},
                               {"CommanderIcon", &Row::CommanderIcon, IconResourcesSettings::Has},
                               {"Army1", &Row::Army1, PVPStageArmySettings::Has},
                               {"Army2", &Row::Army2, PVPStageArmySettings::Has},
                               {"Army3", &Row::Army3, PVPStageArmySettings::Has},
                               {"Army4", &Row::Army4, PVPStageArmySettings::Has},
                               {"Army5", &Row::Army5, PVPStageArmySettings::Has},
                               {"Army6", &Row::Army6, PVPStageArmySettings::Has},
                               {"Army7", &Row::Army7, PVPStageArmySettings::Has},
                               {"Army8", &Row::Army8, PVPStageArmySettings::Has},
                               {"Army9", &Row::Army9, PVPStageArmySettings::Has},
                               {"Army10", &Row::Army10, PVPStageArmySettings::Has}}) {}

// The second step of that chain, with five ship group ids for an army.
PVPStageArmySettings::PVPStageArmySettings()
    : Table("PVPStageArmy.bytes", {{"PVPStageArmyId", &Row::PVPStageArmyId},
                                   {"ShipGroup1", &Row::ShipGroup1, ShipGroupSettings::Has},
                                   {"ShipGroup2", &Row::ShipGroup2, ShipGroupSettings::Has},
                                   {"ShipGroup3", &Row::ShipGroup3, ShipGroupSettings::Has},
                                   {"ShipGroup4", &Row::ShipGroup4, ShipGroupSettings::Has},
                                   {"ShipGroup5", &Row::ShipGroup5, ShipGroupSettings::Has}}) {}

}  // namespace TableManager
