/*
 * Reads the materials of a recipe from the tables and compares them with the player's items. Of
 * does the lookup for both Find and Show, and treats recipe 0 as no recipe.
 */
#include "ships/screens/parts/PartMaterials.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "items/ItemSystem.h"
#include "tables/base/ManufactureSettings.h"
#include "views/items/ItemInfoBindView.h"

TableManager::RowList<PartMaterials::Row> PartMaterials::Of(int recipeId) {
    const auto* const recipe = recipeId != 0 ? TableManager::ManufactureSettings::Get(recipeId) : nullptr;
    return recipe ? recipe->GetMeterialList() : nullptr;
}

const PartMaterials::Row* PartMaterials::Find(int recipeId, int itemId) {
    const auto materials = Of(recipeId);
    if (!materials) return nullptr;
    const auto found = std::ranges::find(*materials, itemId, &Row::ItemID);
    // The list holds pointers, so the iterator is dereferenced once to give the row.
    return found == materials->end() ? nullptr : *found;
}

// Without a recipe, all slots are hidden and the answer is true.
bool PartMaterials::Show(int recipeId, const Engine::FieldList<ItemInfoBindView>& slots, const ClickCallback& onClick) {
    const ItemSystem& items = NeedSubsystem<ItemSystem>();
    bool isEnough = true;
    std::size_t count = 0;
    if (const auto materials = Of(recipeId))
        for (const Row* const material : *materials) {
            // Checked before the slot is, so a material that finds no slot still counts: 5 owned
            // of 8 needed makes the answer false either way.
            isEnough &= items.GetItemAmount(material->ItemID) >= material->ItemAmount;
            if (count < slots.Size()) {
                slots[count]->onClick = onClick;
                slots[count]->InitView(items.GetItem(material->ItemID), material->ItemAmount, false);
            } else {
                Debug::LogErrorFormat("SetMaterial over size => index :{0} size : {1} _requireID {2}", count,
                                      slots.Size(), recipeId);
            }
            ++count;
        }
    // Starts after the last filled slot, and does not run when the materials took them all.
    for (std::size_t i = count; i < slots.Size(); ++i) slots[i]->Hide();
    return isEnough;
}
