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
    for (std::size_t column = 0; column < Contents.Size(); ++column)
        Contents[column]->GetObject().Parent()->SetActive(FillFormCell(*Contents[column], texts, column));
}

void FormUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _showData = std::dynamic_pointer_cast<const FormUiInitData>(InitData());
    if (!_showData) return;

    ShowHeadings();
    ContentUI->GetObject().SetActive(false);
    MultiContentUI->GetObject().SetActive(false);
    BonusTitleObj->SetActive(false);
    AddContent(_showData->ContentTitleList.size() < 3 ? *MultiContentUI : *ContentUI);
    AddBonusContent();
}

void FormUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    _formContentList.clear();
    for (const auto& copy : std::exchange(_instantiateList, {}))
        if (copy) copy->DestroyNow();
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

void FormUI::AddContent(FormContentItemUI& rowTemplate) {
    HOTFIX(AddContent, rowTemplate);
    const auto& rows = _showData->ContentList;
    if (_formContentList.empty()) _formContentList.emplace_back(&rowTemplate);
    while (_formContentList.size() < rows.size())
        _formContentList.emplace_back(AddCopy(rowTemplate.GetObject()).Get<FormContentItemUI>());
    for (std::size_t index = 0; index < _formContentList.size(); ++index) {
        FormContentItemUI& row = *_formContentList[index];
        row.GetObject().SetActive(index < rows.size());
        if (index < rows.size()) row.Init(rows[index], int(index) == _showData->SelectIndex);
    }
}

void FormUI::AddBonusContent() {
    HOTFIX(AddBonusContent);
    if (_showData->BounsContentList.empty()) return;
    AddCopy(*BonusTitleObj);
    for (const FormUiInitData::Row& texts : _showData->BounsContentList)
        AddCopy(ContentUI->GetObject()).Get<FormContentItemUI>()->Init(texts, false);
}

Engine::SceneObject& FormUI::AddCopy(const Engine::SceneObject& original) {
    HOTFIX(AddCopy, original);
    Engine::SceneObject& copy = original.Clone(original.Parent());
    copy.SetActive(true);
    _instantiateList.emplace_back(&copy);
    return copy;
}

void FormUI::OnGoToTopClick() {
    HOTFIX(OnGoToTopClick);
    scrollRect->SetNormalizedPosition(Engine::Axis::Vertical, 1);
}

void FormUI::OnBackClick() {
    HOTFIX(OnBackClick);
    DestroyUI();
}
