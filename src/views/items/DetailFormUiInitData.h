#pragma once

#include <memory>

#include "engine/object/Data.h"

class FormUiItem;

/// Knows the rows of the ability form.
class IAbilityFormListContentFiller {
public:
    virtual ~IAbilityFormListContentFiller() = default;

    virtual int GetItemCount() = 0;
    /// 0 for a row of values, anything else for a heading.
    virtual int GetItemType(int index) = 0;
    virtual void UpdateListItem(int index, int itemType, FormUiItem& row) = 0;
};

/// With this the ability form is opened.
struct DetailFormUiInitData : Engine::Data {
    std::shared_ptr<IAbilityFormListContentFiller> contentFiller;
};
