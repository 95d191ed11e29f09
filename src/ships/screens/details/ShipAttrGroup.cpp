/*
 * Shows a title and a row for each attribute, and leaves the wording of type and value to
 * ShipAttrItem, which it fills through a callback.
 */
#include "ships/screens/details/ShipAttrGroup.h"

#include "engine/object/ComponentClass.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(ShipAttrGroup);

void ShipAttrGroup::RefreshView(std::string_view titleKey, const Attributes& attributes) {
    GetObject().SetActive(!attributes.empty());
    TitleText->SetStringKey(titleKey);
    _shipUIList.Show(*ShipAttrObj, attributes,
                     [](ShipAttrItem& item, const auto& attribute) { item.Set(attribute.first, attribute.second); });
}
