/*
 * Turns a news record into a sentence and a time, looking up the parameters as texts before they
 * go into the sentence.
 */
#include "alliance/screens/news/GuildTrendItemUI.h"

#include "app/CommonNames.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/WireDate.h"
#include "ui/time/HistoryTime.h"

ENGINE_COMPONENT(GuildTrendItemUI);

void GuildTrendItemUI::Init(const ProtocolDefine::GuildNews& news) {
    HOTFIX(Init, news);
    Localization::TextParameters parameters;
    // The parameters keep the order of the record, and each is wrapped by AsWritten after its
    // lookup.
    for (const std::string& parameter : news.parameterText)
        parameters.emplace_back(Core::AsWritten(LocalizationManager::GetTextValue(parameter)));
    MessageText->SetStringKey(news.stringKey, parameters);
    // The record holds an offset, so it is converted to server time first.
    HistoryTime::Show(*TimeText, Utility::Time::ServerTimeOf(news.createdTimeOffset));
}
