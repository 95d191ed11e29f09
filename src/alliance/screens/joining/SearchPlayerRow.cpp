/*
 * Spreads the found players over a fixed set of items by their position and hides the items left
 * over.
 */
#include "alliance/screens/joining/SearchPlayerRow.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SearchPlayerRow);

void SearchPlayerRow::SetItems(const std::vector<std::shared_ptr<SearchPlayerItem::PlayerUnit>>& found) {
    HOTFIX(SetItems, found);
    for (std::size_t place = 0; place < items.Size(); ++place) {
        // Runs before the filling. With one record, place 1 is hidden and not filled.
        items[place]->GetObject().SetActive(place < found.size());
        if (place < found.size()) items[place]->SetPlayerInfo(found[place]);
    }
}
