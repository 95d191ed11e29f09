/*
 * Fills the view of a transport mail from its report: title, colour by direction, the named
 * player, time, cargo and unread mark. Each kind of cargo has a fixed row, so Init hides all the
 * rows first and then shows those that the report's cargoes belong to.
 */
#include "world/screens/troops/TransportMailUI.h"

#include <algorithm>
#include <array>

#include "app/CommonNames.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailData.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/HistoryTime.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(TransportMailUI);

void TransportMailUI::Init(const MailData& mail) {
    HOTFIX(Init, mail);
    // The order is that of AmountTexts: index 0 is food and index 4 is gold.
    static constexpr std::array ItemTypeList{EItemType::eFOOD, EItemType::eMETAL, EItemType::eOIL, EItemType::eURANIUM,
                                             EItemType::eGOLD};
    if (!mail.TransportData) return;
    const Wire::ResourceTransportReport& report = *mail.TransportData;
    TitleText->SetStringKey(mail.Title);
    TitleImage->SetColor(report.isSender ? SendColor : ReceiveColor);
    HeadIcon->ShowPhoto(report.playerPhoto);
    NameText->SetText(Core::AsWritten(report.playerName));
    HistoryTime::Show(*TimeText, mail.SendTime);
    // Without this, rows from a mail shown earlier in the same view would remain.
    for (std::size_t i = 0; i < AmountTexts.Size(); ++i) AmountTexts[i]->GetObject().Parent()->SetActive(false);
    for (const auto& cargo : report.cargoes) {
        const auto* const item = TableManager::ItemSettings::Get(cargo->id);
        const auto type = item ? std::ranges::find(ItemTypeList, EItemType(item->Type)) : ItemTypeList.end();
        // An unknown item or an unlisted type gives the end of the list, place 5. AmountTexts must
        // therefore hold no more than five texts, or such goods would land in the sixth.
        const auto place = std::size_t(type - ItemTypeList.begin());
        if (place >= AmountTexts.Size()) continue;  // other goods have no row
        AmountTexts[place]->SetText(ORVUtility::ConvertToKmb(cargo->amount.Value()));
        AmountTexts[place]->GetObject().Parent()->SetActive(true);
    }
    UnreadObj->SetActive(!mail.Read);
}
