/*
 * Keeps one hidden use-or-buy panel for a screen, cloned from a template on creation, and fills it
 * on request, while hints go straight to ItemActions and need no panel.
 */
#include "views/items/ItemDisplayer.h"

#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "engine/ui/RectTransform.h"
#include "items/StoreNumbers.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemUseOrBuyView.h"

ENGINE_COMPONENT(ItemDisplayer);
ENGINE_OPERATION(ItemDisplayer, ShowItemHint);
ENGINE_OPERATION(ItemDisplayer, ShowBuyItem);

void ItemDisplayer::OnCreated() {
    if (!_root) _root = GetObject();
    // A panel that is already set is kept, neither cloned nor hidden. Without a template there is
    // none, and ShowBuyItem then does nothing.
    if (_itemUseOrBuyRoot || !_itemUseOrBuyTemplate) return;
    _itemUseOrBuyRoot = _itemUseOrBuyTemplate->GetObject().Clone(_root).Get<ItemUseOrBuyView>();
    _itemUseOrBuyRoot->Hide();
}

void ItemDisplayer::ShowItemHint(int itemId, Engine::RectTransform* target) {
    ItemActions::ShowHint(itemId, target);
}

void ItemDisplayer::ShowBuyItem(int itemId, const std::string& title) {
    if (_itemUseOrBuyRoot) _itemUseOrBuyRoot->InitView(itemId, title, {}, StoreNumbers::Shop);
}
