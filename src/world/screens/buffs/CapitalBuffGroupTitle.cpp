/*
 * Writes the heading for the group that a type belongs to, and shows the hint if the type has a
 * Multibuff. An unknown type leaves the heading as it was.
 */
#include "world/screens/buffs/CapitalBuffGroupTitle.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/items/CapitalBuffSettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(CapitalBuffGroupTitle);

void CapitalBuffGroupTitle::RefreshView(int typeId) {
    HOTFIX(RefreshView, typeId);
    const auto* const type = TableManager::CapitalBuffTypeSettings::Get(typeId);
    if (!type) return;
    // Doubled braces come out single: group 2 asks for "{CapitalBuffGroup_2}".
    _buffGroupName->SetText(LocalizationManager::GetTextValue(Core::Format("{{CapitalBuffGroup_{0}}}", type->GroupID)));
    _buffHintGo->SetActive(type->Multibuff != 0);
}
