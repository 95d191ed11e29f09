/*
 * Declares two list fillers and the row component that one of them uses. Both answer the number of
 * rows, their type and a filled object through IContentFiller. ClickableItem keeps its index
 * together with a callback, so it can report a click without knowing the filler.
 */
#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/lists/ListScrollRect.h"

/// An item that shows its number and can be selected.
class ClickableItem : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;
    using Clicked = Engine::Callback<void(int itemIndex)>;

    Engine::Field<Engine::Text> uiText{this, "uiText"};
    Engine::Field<Engine::Image> uiBackground{this, "uiBackground"};

    void Init(int itemIndex, bool isSelected, Clicked callback);
    void OnItemClicked();

private:
    int itemIndex = 0;
    // Set by Init, which has to run before the first click.
    Clicked callback;
};

/// Fills a list with numbered items, of which one is selected.
class ClickableItemsFiller : public Engine::Component, public IContentFiller {
public:
    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<ClickableItem> listItemTemplate{this, "listItemTemplate"};
    Engine::Field<int> itemCount{this, "itemCount", 100};

    Engine::SceneObject* GetListItem(int itemIndex, int itemType, Engine::SceneObject* obj) override;
    int GetItemCount() override { return itemCount; }
    // One type for all rows, so a row object can serve any index.
    int GetItemType(int) override { return 0; }

    void OnListItemClicked(int itemIndex);

private:
    // Row 0 is highlighted until another one is clicked.
    int selectedListIndex = 0;
};

/// Fills a list with numbered texts.
class SimpleContentFiller : public Engine::Component, public IContentFiller {
public:
    Engine::Field<Engine::SceneObject> listItemTemplate{this, "listItemTemplate"};  ///< has a text
    Engine::Field<int> itemCount{this, "itemCount", 100};

    Engine::SceneObject* GetListItem(int position, int itemType, Engine::SceneObject* obj) override;
    int GetItemCount() override { return itemCount; }
    int GetItemType(int) override { return 0; }
};
