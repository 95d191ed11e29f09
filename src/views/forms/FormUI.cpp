/*
 * Fills a window with the table from its init data: title, headings, one row per record, and a
 * second block of bonus rows if there are any. OnShow takes the data and hides the row objects,
 * then ShowHeadings and ShowContent read from `_showData`. Cells without a text are cleared and
 * hidden by FillFormCell, which serves headings and rows alike.
 */
#include "views/forms/FormUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/ScrollRect.h"
#include "services/localisation/LanguageSwitcher.h"
#include "views/forms/FormUiInitData.h"

ENGINE_COMPONENT(FormContentItemUI);
ENGINE_COMPONENT(FormUI);

namespace {

/// Answers whether there is a text for this column.
bool FillFormCell(LanguageSwitcher& cell, const std::vector<std::string>& texts, std::size_t column) {
    // With 2 texts, columns 0 and 1 are set, while column 2 and later are cleared so that no
    // earlier text remains.
    const bool hasText = column < texts.size();
    if (hasText)
        cell.SetStringKey(texts[column]);
    else
        cell.Clear();
    return hasText;
}

}  // namespace

void FormContentItemUI::Init(const std::vector<std::string>& texts, bool isSelected) {
    HOTFIX(Init, texts, isSelected);
    ShowSelect.Raise(isSelected);
    // Switches the parent, so the whole cell goes and not just its text.
    for (std::size_t column = 0; column < Contents.Size(); ++column)
        Contents[column]->GetObject().Parent()->SetActive(FillFormCell(*Contents[column], texts, column));
}

void FormUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _showData = std::dynamic_pointer_cast<const FormUiInitData>(InitData());
    // With init data of another type the cast gives null, and the helpers below would dereference
    // it.
    if (!_showData) return;

    ShowHeadings();
    // ShowContent uses one of the two row kinds for the main list and the bonus title only with
    // bonus rows, so what it leaves out must not stay visible.
    ContentUI->GetObject().SetActive(false);
    MultiContentUI->GetObject().SetActive(false);
    BonusTitleObj->SetActive(false);
    ShowContent();
}

void FormUI::ShowHeadings() {
    HOTFIX(ShowHeadings);
    uiTitleText->SetStringKey(_showData->Title);
    for (std::size_t column = 0; column < listTitleTexts.Size(); ++column) {
        LanguageSwitcher& heading = *listTitleTexts[column];
        heading.GetObject().SetActive(FillFormCell(heading, _showData->ContentTitleList, column));
    }
    ShowSubTitle.Raise(!_showData->SubTitle.empty());
    SubTitleText->SetStringKey(_showData->SubTitle);
    ShowInformation.Raise(!_showData->Information.empty());
    InformationText->SetStringKey(_showData->Information);
}

void FormUI::ShowContent() {
    HOTFIX(ShowContent);
    using Row = FormUiInitData::Row;
    // The number of headings picks the layout: a level and one value take MultiContentUI, a level
    // and two values ContentUI. A SelectIndex of -1 matches no row.
    _rows.Add(_showData->ContentTitleList.size() < 3 ? *MultiContentUI : *ContentUI, _showData->ContentList,
              [selected = _showData->SelectIndex](FormContentItemUI& row, const Row& texts, int index) {
                  row.Init(texts, index == selected);
              });
    // Bonus rows follow under their own title, use ContentUI whatever the number of headings, and
    // are never marked.
    if (!_showData->BounsContentList.empty()) {
        _rows.Add(*BonusTitleObj, [](Engine::SceneObject&) {});
        _rows.Add(*ContentUI, _showData->BounsContentList,
                  [](FormContentItemUI& row, const Row& texts) { row.Init(texts, false); });
    }
    _rows.Show();
}

void FormUI::OnGoToTopClick() {
    HOTFIX(OnGoToTopClick);
    scrollRect->SetNormalizedPosition(Engine::Axis::Vertical, 1);
}

void FormUI::OnBackClick() {
    HOTFIX(OnBackClick);
    DestroyUI();
}
