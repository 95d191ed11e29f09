/*
 * Shows the result of one gathering trip: the field, its coordinates, the item, the amount got and
 * the tax. A missing report or an unknown field does not stop the display, because each has a
 * fallback value.
 */
#include "social/screens/mail/ResourceMailUI.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Mail.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "social/mail/MailData.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "ui/numbers/AmountText.h"
#include "ui/text/LocationTextUI.h"
#include "ui/time/HistoryTime.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(ResourceMailUI);

void ResourceMailUI::Init(const MailData& mail) {
    HOTFIX(Init, mail);
    HistoryTime::Show(*TimeText, mail.SendTime);
    UnreadObj->SetActive(!mail.Read);
    // This must outlive the reference below, which binds to it when the mail has no report. The
    // later lines then need no null test.
    const Wire::ResourceGatheringReport none;
    const Wire::ResourceGatheringReport& report = mail.GatheringData ? *mail.GatheringData : none;
    const auto* const tile = MailExtraData::FindResourceTile(report.tileId, report.isSuper);
    if (!tile) Debug::LogErrorFormat("mail {0} tells of the unknown field {1}", mail.ID, int(report.tileId));
    PlaceName->SetStringKey(tile ? Localization::LocalizationManager::LevelString(tile->Level, tile->Name)
                                 : std::to_string(int(report.tileId)));
    Coordinate->Init(report.kingdomId, report.positionX, report.positionY, tile ? tile->Area : 1);
    ItemIcon->InitView(TableManager::ItemSettings::Get(report.itemId), false);
    GotAmount->SetAmount(report.itemAmount.Value());
    TaxAmount->SetAmount(report.taxedItemAmount.Value());
    // The parent is switched, so whatever shares it with the number disappears too when no tax was
    // taken.
    TaxAmount->GetObject().Parent()->SetActive(report.taxedItemAmount > 0);
}
