#pragma once

#include "ui/binding/InvokeEvents.h"
#include "ui/windows/UIRootHandler.h"

class FormUiInitData;
class LanguageSwitcher;
namespace Engine {
class ScrollRect;
}

/// A row of FormUI.
class FormContentItemUI : public Engine::Component {
public:
    /// Cells beyond the texts are hidden.
    void Init(const std::vector<std::string>& texts, bool isSelected);

private:
    Engine::FieldList<LanguageSwitcher> Contents{this, "Contents"};  ///< each inside the object of its cell
    BoolInvokeEvent ShowSelect{this, "ShowSelect"};
};

/// Shows the table of a FormUiInitData.
class FormUI : public Utility::UI::UIRootHandler {
public:
    void OnGoToTopClick();
    void OnBackClick();

    void OnShow() override;
    void OnHide() override;

private:
    void ShowHeadings();
    /// The template itself is the first row.
    void AddContent(FormContentItemUI& rowTemplate);
    void AddBonusContent();
    /// A copy that lasts until the window is hidden.
    Engine::SceneObject& AddCopy(const Engine::SceneObject& original);

    Engine::Field<FormContentItemUI> ContentUI{this, "ContentUI"};
    Engine::Field<FormContentItemUI> MultiContentUI{this, "MultiContentUI"};  ///< for fewer than three columns
    Engine::Field<Engine::SceneObject> BonusTitleObj{this, "BonusTitleObj"};
    BoolInvokeEvent ShowSubTitle{this, "ShowSubTitle"};
    Engine::Field<LanguageSwitcher> SubTitleText{this, "SubTitleText"};
    BoolInvokeEvent ShowInformation{this, "ShowInformation"};
    Engine::Field<LanguageSwitcher> InformationText{this, "InformationText"};
    Engine::Field<LanguageSwitcher> uiTitleText{this, "uiTitleText"};
    Engine::Field<Engine::ScrollRect> scrollRect{this, "scrollRect"};
    Engine::FieldList<LanguageSwitcher> listTitleTexts{this, "listTitleTexts"};

    std::shared_ptr<const FormUiInitData> _showData;
    std::vector<Engine::Ref<Engine::SceneObject>> _instantiateList;
    std::vector<Engine::Ref<FormContentItemUI>> _formContentList;
};
