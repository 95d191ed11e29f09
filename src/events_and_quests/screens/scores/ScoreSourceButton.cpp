/*
 * Labels a button with its group's name and icon and opens or closes the detail text on a click.
 * Set stores the sources that OnClick hands on, so a click before it only logs an error.
 */
#include "events_and_quests/screens/scores/ScoreSourceButton.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/screens/scores/ScoreSourceDetail.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/ActivitySettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(ScoreSourceButton);

void ScoreSourceButton::Set(int groupId, std::shared_ptr<ActivitySourceInfo> sources) {
    HOTFIX(Set, groupId, sources);
    // Compared before the old sources are replaced. Another group closes the detail, while the
    // same group leaves it open.
    if (_sourceInfos && _sourceInfos->GroupID != sources->GroupID) SourceDetail->GetObject().SetActive(false);
    _sourceInfos = std::move(sources);
    const auto* const group = TableManager::ActivitySourceGroupSettings::Get(groupId);
    if (!group) return Debug::LogErrorFormat("ActivitySourceGroupSetting not found Group:{0}", groupId);
    SourceText->SetStringKey(group->Name);
    ImageLoader::LoadByIconResourceId(group->IconResources, SourceIcon);
    // A detail that stayed open must be written again from the new sources.
    if (SourceDetail->GetObject().IsActiveSelf()) SourceDetail->Set(*_sourceInfos);
}

void ScoreSourceButton::OnClick() {
    HOTFIX(OnClick);
    if (!_sourceInfos) return Debug::LogError("ScoreSourceDetail not found");
    // Set also activates the detail, so the other branch needs no call for that.
    if (SourceDetail->GetObject().IsActiveSelf())
        SourceDetail->GetObject().SetActive(false);
    else
        SourceDetail->Set(*_sourceInfos);
}
