#pragma once

#include <memory>

#include "ui/lists/IContentFiller.h"
#include "ui/windows/UIRootHandler.h"

class FormUiItem;
class IAbilityFormListContentFiller;
class ListScrollRect;

/// A table whose rows somebody else knows. It opens with a DetailFormUiInitData, and is empty with anything else.
class AbilityFormUI : public Utility::UI::UIRootHandler, public IContentFiller {
public:
    void OnShow() override;
    void OnClickBackButton();

    int GetItemCount() override;
    int GetItemType(int index) override;
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

private:
    Engine::Field<FormUiItem> ItemContent{this, "ItemContent"};
    Engine::Field<FormUiItem> ItemSubTitle{this, "ItemSubTitle"};
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};

    std::shared_ptr<IAbilityFormListContentFiller> _contentFiller;
};
