/*
 * Declares a table window and its row. The window keeps its data in `_showData` from OnShow on,
 * and hands its row objects to `_rows`, which builds the list; each row fills its cells through
 * Init.
 */
#pragma once

#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"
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
    // Raised on each Init, with false too, so that a row loses an earlier mark.
    BoolInvokeEvent ShowSelect{this, "ShowSelect"};
};

/// Shows the table of a FormUiInitData.
class FormUI : public Utility::UI::UIRootHandler {
public:
    void OnGoToTopClick();
    void OnBackClick();

    void OnShow() override;

private:
    // This and ShowContent need a `_showData` that is not null; OnShow checks it.
    void ShowHeadings();
    void ShowContent();

    // For three or more columns, and for the bonus rows in any case.
    Engine::Field<FormContentItemUI> ContentUI{this, "ContentUI"};
    Engine::Field<FormContentItemUI> MultiContentUI{this, "MultiContentUI"};  ///< for fewer than three columns
    Engine::Field<Engine::SceneObject> BonusTitleObj{this, "BonusTitleObj"};
    // Raised with false when the subtitle is empty; ShowInformation works likewise.
    BoolInvokeEvent ShowSubTitle{this, "ShowSubTitle"};
    Engine::Field<LanguageSwitcher> SubTitleText{this, "SubTitleText"};
    BoolInvokeEvent ShowInformation{this, "ShowInformation"};
    Engine::Field<LanguageSwitcher> InformationText{this, "InformationText"};
    Engine::Field<LanguageSwitcher> uiTitleText{this, "uiTitleText"};
    Engine::Field<Engine::ScrollRect> scrollRect{this, "scrollRect"};
    Engine::FieldList<LanguageSwitcher> listTitleTexts{this, "listTitleTexts"};

    // Null when the init data is of another type.
    std::shared_ptr<const FormUiInitData> _showData;
    RecordRows _rows;
};
