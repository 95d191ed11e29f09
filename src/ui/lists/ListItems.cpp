/*
 * Writes the texts of the two sample items; a wordCound of 2 gives "text text text", and 0 still
 * gives one "text", so the item is not empty.
 */
#include "ui/lists/ListItems.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ListItemOne);
ENGINE_COMPONENT(ListItemTwo);

void ListItemOne::Initialize(int index) {
    HOTFIX(Initialize, index);
    itemIndexText->SetText(Core::Format("List Item: {0}", index));
}

void ListItemTwo::Initialize(int index, int wordCound) {
    HOTFIX(Initialize, index, wordCound);
    itemIndexText->SetText(Core::Format("List Item: {0}", index));
    std::string words = "text";
    for (int i = 0; i < wordCound; ++i) words += " text";
    wordsText->SetText(words);
}
