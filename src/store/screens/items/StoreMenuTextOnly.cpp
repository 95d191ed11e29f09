/*
 * Shows the text of a StoreMenuTextOnlyData hint, and hides its object for any other kind of hint
 * or for none.
 */
#include "store/screens/items/StoreMenuTextOnly.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(StoreMenuTextOnly);

void StoreMenuTextOnly::Refresh(const std::shared_ptr<IStoreMenuHint>& value) {
    HOTFIX(Refresh, value);
    const auto* const text = dynamic_cast<const StoreMenuTextOnlyData*>(value.get());
    GetObject().SetActive(text != nullptr);
    if (text) _content->SetStringKey(text->content);
}
