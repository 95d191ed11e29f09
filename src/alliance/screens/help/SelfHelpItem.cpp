/*
 * Shows a request as progress, a line of text and an icon for its kind. It serves the player's own
 * requests as well as the rows of other members. The progress is left to the nested HelpStateItem,
 * and the text is built from the table that fits the kind of job.
 */
#include "alliance/screens/help/SelfHelpItem.h"

#include "alliance/screens/help/HelpStateItem.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/BuildingSettings.h"
#include "tables/growth/TechSettings.h"
#include "ui/images/SpriteSwitcher.h"

ENGINE_COMPONENT(SelfHelpItem);

void SelfHelpItem::SetData(const Wire::GuildHelpSchedule& help) {
    HOTFIX(SetData, help);
    HelpStateItem->SetData(help);
    HelpItemText->SetText(TextOf(help));
    TypeIcon->Switch(help.scheduleType);
}

std::string SelfHelpItem::TextOf(const Wire::GuildHelpSchedule& help) {
    HOTFIX_STATIC(SelfHelpItem, TextOf, help);
    using Localization::LocalizationManager;
    // Generic because the two tables have different row types, of which only Name is needed. If
    // the prefix were "Lv", level 5 of "Farm" would read "Lv5 Farm"; an id without a row keeps the
    // level and leaves the name empty.
    const auto describe = [&help](const auto* row) {
        return Core::Format("{0}{1} {2}", LocalizationManager::GetTextValue("UI_Guild_GuildAssist_4"),
                            help.level.Value(), row ? LocalizationManager::GetTextValue(row->Name) : "");
    };
    // customId is a key into the tech table or the building table depending on the type, so the
    // type must be checked before the lookup.
    if (help.scheduleType == EScheduleType::eResearch) return describe(TableManager::TechSettings::Get(help.customId));
    if (help.scheduleType == EScheduleType::eCity_Building_Work)
        return describe(TableManager::BuildingSettings::Get(help.customId));
    return {};
}
