/*
 * Shows one invitable player as a row and sends the invitation when its button is clicked. SetData
 * fills the widgets and keeps the record, from which OnClickInvite later takes the name. The row
 * doesn't change after a click: the list that holds it reacts to the answer.
 */
#include "alliance/screens/applications/NoGuildPlayerListItem.h"

#include "alliance/model/BasePlayerInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/LanguageSettings.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(NoGuildPlayerListItem);

void NoGuildPlayerListItem::SetData(const std::shared_ptr<const NoGuildPlayerInfo>& info) {
    HOTFIX(SetData, info);
    _info = info;
    portrait->ShowPhoto(info->PhotoInfo);
    nameText->SetText(Core::AsWritten(info->Name));
    powerText->SetText(ORVUtility::ConvertIntToStringWithCommas(info->Power));
    killText->SetText(ORVUtility::ConvertIntToStringWithCommas(info->Kill));
    const auto* language = TableManager::LanguageSettings::Get(info->LanguageId);
    // A language id without a table entry falls back to the entry for all languages; that one may
    // be absent too, hence the second test below.
    if (!language) language = TableManager::LanguageSettings::Get(ConstantDefine::AllLanguageId);
    languageText->SetStringKey(language ? language->Key : "");
}

void NoGuildPlayerListItem::OnClickInvite() {
    HOTFIX(OnClickInvite);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return Debug::LogError("GuildSystem doestn't ready");
    // Before the first SetData there is no record, and a click does nothing.
    if (_info) guilds->RequestInvitePlayer(_info->Name);
}
