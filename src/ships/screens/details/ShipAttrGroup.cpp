#include "ships/screens/details/ShipAttrGroup.h"

#include "engine/object/ComponentClass.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(ShipAttrGroup);

void ShipAttrGroup::RefreshView(std::string_view titleKey, const Attributes& attributes) {
    TitleText->SetStringKey(titleKey);
    const auto fill = [&attributes](int index, ShipAttrItem& item) {
        const auto& [type, value] = attributes[std::size_t(index)];
        item.Set(type, value);
    };
    _shipUIList.Refresh(*ShipAttrObj, int(attributes.size()), fill, true);
}
