/*
 * Builds the texts of level tables for buildings, techs and talents. Each builder starts with a
 * level heading, derives further headings from level 1, then walks the levels from 1 until the
 * tables have no more, adding one row per level. Ability values are increments, so running sums
 * turn them into the total at each level. Building tables are kept and shared between calls, while
 * tech and talent tables are made anew. What has no values gets a description instead.
 */
#include "views/forms/FormUiInitData.h"

#include <algorithm>
#include <map>

#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "core/types/ToInteger.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"
#include "views/forms/UnlockNote.h"

using ORVUtility::ConvertIntToStringWithCommas;
using TableManager::AbilitySetting;
using TableManager::AbilitySettings;
using TableManager::TacticSkillSettings;

namespace {

// Keeps the finished building tables by BuildingID, so their levels are walked only once.
struct BuildingTables {
    std::map<int, std::shared_ptr<FormUiInitData>> s_BuildingDict;
};

// Levels count from 1 and rows from 0: level 5 marks row 4, and level 0 gives -1, which marks
// none.
std::shared_ptr<FormUiInitData> NewLevelTable(const std::string& title, int level) {
    auto table = std::make_shared<FormUiInitData>();
    table->Title = title;
    table->SelectIndex = level - 1;
    table->ContentTitleList.emplace_back("{UI_Building_Level_1}");
    return table;
}

/// Adds the ability, if there is one, to the sum and the sum to the row.
void AppendRunningValue(FormUiInitData::Row& row, int abilityId, float& sum) {
    constexpr int WholeNumberDisplay = 1;
    const AbilitySetting* const ability = AbilitySettings::Get(abilityId);
    // An unknown id leaves both sum and row as they are, so the row gets no cell for it.
    if (!ability) return;
    // The sum belongs to the caller and lives across the levels: increments of 0.05 and 0.03 show
    // as 5 % and then 8 %.
    sum += ability->ValueQuality1;
    const auto* const attribute = ability->TypeSetting();
    // Whole numbers lose their fraction, so 12.9 becomes 12. Otherwise, also without an attribute,
    // the sum is a fraction shown as a percentage; the escaped percent sign does not scale by
    // itself, hence the factor 100.
    row.push_back(attribute && attribute->DisplayType == WholeNumberDisplay
                      ? ConvertIntToStringWithCommas(Core::Truncate<std::int64_t>(sum))
                      : Core::Format("{0:0.## \\%}", sum * 100));
}

}  // namespace

FormUiInitData::FormUiInitData(std::string title, int selectIndex, Row headings, std::vector<Row> rows,
                               std::string subTitle, std::string information)
    : Title(std::move(title)),
      SelectIndex(selectIndex),
      ContentTitleList(std::move(headings)),
      ContentList(std::move(rows)),
      SubTitle(std::move(subTitle)),
      Information(std::move(information)) {}

std::shared_ptr<FormUiInitData> FormUiInitData::GetBuildingInitData(const TableManager::BuildingSetting& building,
                                                                    int level) {
    HOTFIX_STATIC(FormUiInitData, GetBuildingInitData, building, level);
    // A reference into the map, so that the table assigned below is also the one that is kept.
    auto& table = Engine::Service<BuildingTables>().s_BuildingDict[building.BuildingID];
    if (!table) {
        table = NewLevelTable("{Building_EffectInfo}", level);
        table->AddBuildingLevels(building);
    }
    // Needed for a table found in the map, whose mark is still at the level of the last call. As
    // the table is shared, this also moves the mark for earlier holders.
    table->SelectIndex = level - 1;
    return table;
}

void FormUiInitData::AddBuildingLevels(const TableManager::BuildingSetting& building) {
    HOTFIX(AddBuildingLevels, building);
    // This building has one fixed column with a text for each level, and its abilities go to the
    // bonus list.
    if (building.BuildingID == ConstantDefine::InformationCenterId) {
        ContentTitleList.emplace_back("{Detect_UpgradeInfo}");
        for (int level = 1; const auto* const setting = building.GetBuildingLevelUpSetting(level); ++level)
            AddInformationCenterLevelContent(*setting);
        return;
    }

    // Both outlast the loop: `sums` carries the column totals from level to level, and `notes`
    // gets one entry for each row, so that the two lists share their index.
    std::vector<float> sums;
    Row notes;
    for (int level = 1; const auto* const setting = building.GetBuildingLevelUpSetting(level); ++level) {
        AddBuildingLevelContent(*setting, sums);
        notes.push_back(UnlockNoteOf(*setting));
    }
    // Without a single note the column is left out altogether; this also covers a building without
    // levels.
    if (std::ranges::all_of(notes, &std::string::empty)) return;
    for (std::size_t index = 0; index < notes.size(); ++index) {
        // Pads up to the headings so far, so that the note comes right behind them: with 3
        // headings a row of 2 cells grows to 3 and the note becomes the fourth.
        ContentList[index].resize(ContentTitleList.size());  // a level may have fewer abilities than the first
        ContentList[index].push_back(notes[index]);
    }
    // Added only after the loop, because the padding above relies on the number of headings
    // without this one.
    ContentTitleList.emplace_back("{MainUI_Unlock}");
}

void FormUiInitData::AddBuildingLevelContent(const TableManager::BuildingLevelUpSetting& setting,
                                             std::vector<float>& sums) {
    HOTFIX(AddBuildingLevelContent, setting, sums);
    Row row{ConvertIntToStringWithCommas(setting.Level)};
    const std::vector<int>& abilityIds = setting.GetAbilityIdList();
    // Only ever grows, so a level with fewer abilities does not lose the totals of the later
    // columns.
    sums.resize(std::max(sums.size(), abilityIds.size()));
    for (std::size_t column = 0; column < abilityIds.size(); ++column) {
        const AbilitySetting* const ability = AbilitySettings::Get(abilityIds[column]);
        if (!ability) {
            // The empty cell keeps the values after it at position column + 1; position 0 holds
            // the level.
            row.emplace_back();
            continue;
        }
        // With 3 headings, columns 0 and 1 have a place. An ability in column 2 adds a heading at
        // level 1, but at a higher level it becomes a bonus row and stays out of the sums.
        if (column + 1 >= ContentTitleList.size()) {
            if (setting.Level != 1) {
                AddBonusContent(setting.Level, ability->AbilityID);
                continue;
            }
            ContentTitleList.push_back(ability->Name());
        }
        // Increments of 10 and 5 make the cell of the second level show the value for 15.
        sums[column] += ability->ValueQuality1;
        row.push_back(AbilitySetting::GetValueStringByType(ability->Type, sums[column], ability->TargetType, false));
    }
    ContentList.push_back(std::move(row));
}

void FormUiInitData::AddInformationCenterLevelContent(const TableManager::BuildingLevelUpSetting& setting) {
    HOTFIX(AddInformationCenterLevelContent, setting);
    Row& row = ContentList.emplace_back(Row{ConvertIntToStringWithCommas(setting.Level)});
    // Doubled braces stand for single ones, so level 3 gives the key {Detect_Level_3}.
    row.push_back(Core::Format("{{Detect_Level_{0}}}", setting.Level));
    for (const int abilityId : setting.GetAbilityIdList()) AddBonusContent(setting.Level, abilityId);
}

void FormUiInitData::AddBonusContent(int level, int abilityId) {
    HOTFIX(AddBonusContent, level, abilityId);
    // An id without an ability adds no row.
    if (const AbilitySetting* const ability = AbilitySettings::Get(abilityId))
        BounsContentList.push_back({std::to_string(level), ability->AbilityValueString(1)});
}

void FormUiInitData::AddDescription(const std::string& info) {
    HOTFIX(AddDescription, info);
    ContentTitleList.emplace_back("{UI_CaptainSkillLook_SkillInfo}");
    ContentList.push_back(Row{std::string("1"), info});
}

std::shared_ptr<FormUiInitData> FormUiInitData::GetTechInitData(const TableManager::TechSetting& tech, int level) {
    HOTFIX_STATIC(FormUiInitData, GetTechInitData, tech, level);
    // Gives null past the last level, which ends the loop below.
    const auto levelRow = [&](int number) {
        return TableManager::TechLevelSettings::GetTechLevelSetting(tech.TechID, number);
    };
    const auto table = NewLevelTable(tech.Name, level);
    const AbilitySetting* const firstAbility = levelRow(1) ? AbilitySettings::Get(levelRow(1)->Ability) : nullptr;
    const auto* const firstSkill = TacticSkillSettings::GetTechRelationSkill(tech.TechID, 1);
    // The ability's heading comes before the skill's, and the rows below append their cells in the
    // same order.
    if (firstAbility) table->ContentTitleList.push_back(firstAbility->Name());
    if (firstSkill) table->ContentTitleList.push_back(firstSkill->Info);
    if (!firstAbility && !firstSkill) {
        table->AddDescription(tech.TechInfo);
        return table;
    }

    float sum = 0;
    for (int number = 1; const auto* const setting = levelRow(number); ++number) {
        Row& row = table->ContentList.emplace_back(Row{ConvertIntToStringWithCommas(number)});
        AppendRunningValue(row, setting->Ability, sum);
        // The effect's id is made from the skill's BattleEffectID: 12 leads to 1201. Unlike the
        // ability's value, this text is not summed up, and without a skill or effect the cell is
        // left out.
        if (const auto* const skill = TacticSkillSettings::GetTechRelationSkill(tech.TechID, number))
            if (const auto* const effect = TableManager::BattleEffectSettings::Get(skill->BattleEffectID * 100 + 1))
                row.push_back(effect->TacticValueString(false));
    }
    return table;
}

std::shared_ptr<FormUiInitData> FormUiInitData::GetTalentInitData(const TableManager::TalentSetting& talent,
                                                                  int level) {
    HOTFIX_STATIC(FormUiInitData, GetTalentInitData, talent, level);
    const auto levelRow = [&](int number) {
        // The id joins talent and level: talent 7 at level 3 is 703. Levels must therefore stay
        // below 100, or they would run into the ids of the next talent.
        return TableManager::TalentLevelSettings::Get(talent.TalentID * 100 + number);
    };
    const auto table = NewLevelTable(talent.Name, level);
    const AbilitySetting* const firstAbility = levelRow(1) ? AbilitySettings::Get(levelRow(1)->Ability) : nullptr;
    // Level 1 decides for the whole talent: without an ability there, no further level is looked
    // at.
    if (!firstAbility) {
        table->AddDescription(talent.Info);
        return table;
    }

    table->ContentTitleList.push_back(firstAbility->Name());
    float sum = 0;
    for (int number = 1; const auto* const setting = levelRow(number); ++number)
        AppendRunningValue(table->ContentList.emplace_back(Row{ConvertIntToStringWithCommas(number)}), setting->Ability,
                           sum);
    return table;
}
