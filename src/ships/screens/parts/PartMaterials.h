#pragma once

#include "engine/template/Field.h"
#include "tables/RowGroups.h"

class ItemInfoBindView;
namespace Engine {
class RectTransform;
}
namespace TableManager {
class ManufactureMaterialSetting;
}

/// What the next step with a part takes, as the factory's panels show it.
namespace PartMaterials {

using Row = TableManager::ManufactureMaterialSetting;
/// Takes the item's id and the place that a hint may point at.
using ClickCallback = Engine::Callback<void(int id, Engine::RectTransform* target)>;

/// Null for a recipe that there is not.
TableManager::RowList<Row> Of(int recipeId);
/// Null for an item that the recipe does not take.
const Row* Find(int recipeId, int itemId);
/// Fills a slot for each material and hides the others. Answers whether the player has them all as they are.
bool Show(int recipeId, const Engine::FieldList<ItemInfoBindView>& slots, const ClickCallback& onClick);

}  // namespace PartMaterials
