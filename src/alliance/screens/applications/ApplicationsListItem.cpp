/*
 * Shows one applicant in a row and passes the player's decision on him to GuildSystem. SetData
 * stores the record and fills the row at once if it is active; otherwise OnEnabled does so later.
 * The flag _isInit links the two, so that each record is drawn when needed and not again at every
 * enabling.
 */
#include "alliance/screens/applications/ApplicationsListItem.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/LanguageSettings.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(ApplicationsListItem);

void ApplicationsListItem::SetData(const std::shared_ptr<const Wire::VerifyPlayerData>& data) {
    HOTFIX(SetData, data);
    _data = data;
    // Cleared before the check, since a row in use again would otherwise keep showing the previous
    // player when enabled.
    _isInit = false;
    if (GetObject().IsActive()) UpdateView();
}

void ApplicationsListItem::OnEnabled() {
    HOTFIX(OnEnabled);
    if (_data && !_isInit) UpdateView();
}

void ApplicationsListItem::UpdateView() {
    HOTFIX(UpdateView);
    // Leaves _isInit false, so the next enabling tries again.
    if (!GetSubsystem<GuildSystem>()) return Debug::LogError("GuildSystem doestn't ready");
    nameText->SetText(Core::AsWritten(_data->playerName));
    // Digits are grouped: 1234567 becomes 1,234,567, and zero still shows as 0.
    powerText->SetText(Core::Format("{0:#,0}", _data->power.Value()));
    killText->SetText(Core::Format("{0:#,0}", _data->killedShipCount.Value()));
    // The record uses 0 for no particular language, while the table is asked with AllLanguageId.
    const int languageId = _data->language == 0u ? ConstantDefine::AllLanguageId : int(_data->language);
    const auto* const language = TableManager::LanguageSettings::Get(languageId);
    languageText->SetStringKey(language ? language->Key : "");
    if (portrait) portrait->ShowOtherPlayer(_data->playerName);
    _isInit = true;
}

void ApplicationsListItem::Decide(bool isAccepted) {
    HOTFIX(Decide, isAccepted);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (guilds && _data) guilds->RequestPlayerVerify(_data->u64PlayerId, isAccepted);
}
