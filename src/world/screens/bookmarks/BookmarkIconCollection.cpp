/*
 * Looks a category up by walking the list in order, so the first of two entries for one category
 * wins.
 */
#include "world/screens/bookmarks/BookmarkIconCollection.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(BookmarkIconCollection);

const BookmarkIconSetting* BookmarkIconCollection::GetIcon(BookmarkType type) const {
    HOTFIX(GetIcon, type);
    for (const auto& entry : list)
        if (entry->type == type) return &*entry;
    return nullptr;
}
