/*
 * Fills one search result from an alliance record and keeps only the alliance's id, which a tap
 * hands to the window that shows the page.
 */
#include "alliance/screens/joining/SearchGuildItem.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/model/GuildInfo.h"
#include "app/CommonNames.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(SearchGuildItem);

void SearchGuildItem::SetGuildInfo(const std::shared_ptr<GuildInfo>& info) {
    HOTFIX(SetGuildInfo, info);
    // Kept for OnClick, so that the record itself need not be held after the labels are set.
    _guildId = info->GuildId;
    nameText->SetText(ORVUtility::NameWithGuildName(info->ShortName, info->Name));
    powerText->SetText(ORVUtility::ConvertIntToStringWithCommas(info->Power));
    flag->SetFlagData(info->Flag);
}

void SearchGuildItem::OnClick() {
    HOTFIX(OnClick);
    UIManager::Instance()->Show(UIName::GuildUI, Engine::MakeData(_guildId));
}
