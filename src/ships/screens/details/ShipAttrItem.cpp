/*
 * Looks an attribute up in the table and writes its name and its bonus, in the form that the
 * table's display type asks for.
 */
#include "ships/screens/details/ShipAttrItem.h"

#include "core/types/Format.h"
#include "core/types/ToInteger.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/AttributeTypeSettings.h"

ENGINE_COMPONENT(ShipAttrItem);

void ShipAttrItem::Set(int type, float value) {
    constexpr int Stealth = 900;  // kept in hundredths
    constexpr int WholeNumber = 1;

    const auto* const attribute = TableManager::AttributeTypeSettings::Get(type);
    if (type == Stealth && attribute) value *= 100;
    _attrName->SetStringKey(attribute ? attribute->Name : Core::Format("UNKNOWN({0})", type));
    // A type without a row counts as a whole number, cut and not rounded: 12.9 becomes "+ 12".
    _attrExtra->SetText(!attribute || attribute->DisplayType == WholeNumber
                            ? Core::Format("+ {0}", Core::Truncate(value))
                            : Core::Format("+ {0:p}", value));
}
