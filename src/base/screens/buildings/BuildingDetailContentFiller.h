#pragma once

#include <string>
#include <vector>

class FormUiItem;

/// Supplies a window that shows a table.
class IFormListContentFiller {
public:
    virtual ~IFormListContentFiller() = default;

    virtual void UpdateListItem(int index, int itemType, FormUiItem& row) = 0;
    virtual int GetItemCount() = 0;
    virtual int GetItemType(int index) = 0;
    virtual std::string GetFormUiTitleText() = 0;
    /// The headings of the columns.
    virtual std::vector<std::string> GetTitleTexts() = 0;
};

/// One row for each level of a building, with the values of that level's abilities.
class BuildingDetailContentFiller : public IFormListContentFiller {
public:
    BuildingDetailContentFiller(int buildingId, int buldingLevel);

    /// A level that the tables lack is logged, and the row stays as it is.
    void UpdateListItem(int index, int itemType, FormUiItem& row) override;
    int GetItemCount() override;
    /// 1 for the row to highlight, else 0.
    int GetItemType(int index) override;
    std::string GetFormUiTitleText() override;
    std::vector<std::string> GetTitleTexts() override;

private:
    int _buildingId;
    int _buldingLevel;
    std::vector<std::string> _titleTexts{"LEVEL"};
};
