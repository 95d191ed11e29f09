/*
 * Fills list rows on request, cloning the template only when no row object is passed in for reuse.
 * A click travels from the item's OnItemClicked through its callback to the filler, which stores
 * the index and refreshes the list. SimpleContentFiller fills its rows in the same way but has no
 * selection.
 */
#include "ui/scroll/ClickableItemsFiller.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ClickableItem);
ENGINE_COMPONENT(ClickableItemsFiller);
ENGINE_COMPONENT(SimpleContentFiller);

void ClickableItem::Init(int index, bool isSelected, Clicked clicked) {
    HOTFIX(Init, index, isSelected, clicked);
    itemIndex = index;
    callback = std::move(clicked);
    uiText->SetText("List Index " + std::to_string(index));
    uiBackground->SetColor(isSelected ? Engine::Color{30 / 255.0f, 144 / 255.0f, 1, 1} : Engine::Color::White());
}

void ClickableItem::OnItemClicked() {
    HOTFIX(OnItemClicked);
    callback(itemIndex);
}

Engine::SceneObject* ClickableItemsFiller::GetListItem(int itemIndex, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, itemIndex, itemType, obj);
    if (!obj) obj = &listItemTemplate->GetObject().Clone();
    // A reused row still carries its old index and colour, so both are set anew on each call.
    obj->Get<ClickableItem>()->Init(itemIndex, itemIndex == selectedListIndex,
                                    {this, &ClickableItemsFiller::OnListItemClicked});
    return obj;
}

void ClickableItemsFiller::OnListItemClicked(int itemIndex) {
    HOTFIX(OnListItemClicked, itemIndex);
    selectedListIndex = itemIndex;
    // The colour is set only in Init, so the rows must be filled again to move the highlight.
    listScrollRect->RefreshContent();
}

Engine::SceneObject* SimpleContentFiller::GetListItem(int position, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, position, itemType, obj);
    if (!obj) obj = &listItemTemplate->Clone();
    if (auto* const text = obj->GetInChildren<Engine::Text>(Engine::Inactive::Include))
        text->SetText("List Item " + std::to_string(position));
    return obj;
}
