/*
 * Fills a phase's tab from its activity and passes its selection on to onClicked. Set must come
 * before Refresh, which reads the stored activity without a test.
 */
#include "events_and_quests/screens/scores/NestedActivityTab.h"

#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/ActivitySettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(NestedActivityTab);

void NestedActivityTab::Set(const NestedActivityTabInfo& info) {
    _activity = info.activity;
    if (const auto* const row = TableManager::ActivitySettings::Get(_activity->Id()))
        ImageLoader::LoadByIconResourceId(row->IconResources, icon);
    // Doubled braces come out as single ones, so index 0 gives the key "{UI_Event_Phase1}".
    caption->SetStringKey(Core::Format("{{UI_Event_Phase{0}}}", info.index + 1));
    Refresh();
}

void NestedActivityTab::Refresh() {
    const int count = _activity->AvailableCofferCount();
    // A count of 0 hides the hint, and its old number stays unseen.
    hintGo->SetActive(count != 0);
    if (count != 0) hintNum->SetText(std::to_string(count));
}

void NestedActivityTab::OnToggleChanged(bool isOn) {
    if (isOn && _activity) onClicked(_activity);
}
