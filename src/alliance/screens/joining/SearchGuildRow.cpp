/*
 * Spreads the found alliances over a fixed set of items by their position and hides the items left
 * over.
 */
#include "alliance/screens/joining/SearchGuildRow.h"

#include "alliance/model/GuildInfo.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SearchGuildRow);

void SearchGuildRow::SetItems(const std::vector<std::shared_ptr<GuildInfo>>& found) {
    HOTFIX(SetItems, found);
    for (std::size_t place = 0; place < items.Size(); ++place) {
        // With one record, place 0 is shown and filled, while place 1 is only hidden.
        items[place]->GetObject().SetActive(place < found.size());
        if (place < found.size()) items[place]->SetGuildInfo(found[place]);
    }
}
