#pragma once

#include <memory>

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class FormUiItem;
class ListScrollRect;

/// A table whose rows somebody else knows. It opens with a DetailFormUiInitData, and is empty with anything else.
class AbilityFormUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnClickBackButton();

private:
    Engine::Field<FormUiItem> ItemContent{this, "ItemContent"};
    Engine::Field<FormUiItem> ItemSubTitle{this, "ItemSubTitle"};
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};

    RecordRows _rows{ListScrollRect};
};
