#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Data.h"

namespace TableManager {
class BuildingLevelUpSetting;
class BuildingSetting;
class TalentSetting;
class TechSetting;
}  // namespace TableManager

/// A table for FormUI: what something gives, level by level. All texts may hold keys.
class FormUiInitData : public Engine::Data {
public:
    using Row = std::vector<std::string>;

    FormUiInitData() = default;
    FormUiInitData(std::string title, int selectIndex, Row headings, std::vector<Row> rows, std::string subTitle,
                   std::string information);

    std::string Title;
    int SelectIndex = -1;  ///< the row to mark
    Row ContentTitleList;
    std::vector<Row> ContentList;       ///< each begins with its level
    std::vector<Row> BounsContentList;  ///< a level and a text, for what fits into no column
    std::string SubTitle;
    std::string Information;

    // The player's level is marked; at 0 none is.

    /// There is one table for each building, in which only the mark moves.
    static std::shared_ptr<FormUiInitData> GetBuildingInitData(const TableManager::BuildingSetting& building,
                                                               int level);
    static std::shared_ptr<FormUiInitData> GetTechInitData(const TableManager::TechSetting& tech, int level);
    static std::shared_ptr<FormUiInitData> GetTalentInitData(const TableManager::TalentSetting& talent, int level);

private:
    void AddBuildingLevels(const TableManager::BuildingSetting& building);
    /// The abilities of level 1 make the columns. `sums` holds each column's value so far.
    void AddBuildingLevelContent(const TableManager::BuildingLevelUpSetting& setting, std::vector<float>& sums);
    void AddInformationCenterLevelContent(const TableManager::BuildingLevelUpSetting& setting);
    void AddBonusContent(int level, int abilityId);
    /// For what has no values: one row with its description.
    void AddDescription(const std::string& info);
};
