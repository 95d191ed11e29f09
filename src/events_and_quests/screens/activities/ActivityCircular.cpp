/*
 * Shows the running activities in turn on a timer. Each turn RunSchedule reloads the list, picks
 * the row at _index and starts the fades; the texts change in UpdateView, once the old name has
 * faded out.
 */
#include "events_and_quests/screens/activities/ActivityCircular.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/motion/Tween.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/time/Countdown.h"

ENGINE_COMPONENT(ActivityCircular);

namespace {

// A turn fades out and in again, so it needs 4 seconds of the 15 that it lasts by default.
constexpr float FadeSecond = 2;

}  // namespace

void ActivityCircular::OnStart() {
    HOTFIX(OnStart);
    RunSchedule();
    Schedule(float(CircularSecond), [this] { RunSchedule(); });
}

void ActivityCircular::RunSchedule() {
    HOTFIX(RunSchedule);
    LoadActivity();
    // The list may have shrunk since the last turn, so the index is checked after loading: with
    // _index at 4 and two rows left, it starts again at 0.
    if (_index >= _list.size()) _index = 0;
    FadeIn(_list.empty() ? nullptr : _list[_index]);
    ++_index;
}

void ActivityCircular::LoadActivity() {
    HOTFIX(LoadActivity);
    auto* const activities = GetSubsystem<ActivitySystem>();
    if (!activities) return;
    activities->RecountActivityHintsCount();
    activities->GetActivityList(_list, Wire::EClientActivityStatus::eEXECUTION);
}

void ActivityCircular::FadeIn(const Row& row) {
    HOTFIX(FadeIn, row);
    // The row is captured by value. The reference points into _list, which may be refilled before
    // the fade has ended.
    Engine::FadeTo(*NameGraphic, 0, FadeSecond).OnEnd(this, [this, row] {
        UpdateView(row);
        Engine::FadeTo(*NameGraphic, 1, FadeSecond);
    });
    // Changes no content itself: the end of the name's fade, which runs for the same time, sets
    // the countdown too.
    Engine::FadeTo(*CountdownGraphic, 0, FadeSecond).OnEnd(this, [this] {
        Engine::FadeTo(*CountdownGraphic, 1, FadeSecond);
    });
}

void ActivityCircular::UpdateView(const Row& row) {
    HOTFIX(UpdateView, row);
    Countdown->GetObject().SetActive(row != nullptr);
    if (!row) return ActivityName->SetStringKey("UI_Event_Ready");
    Countdown->SetEndTime(row->EndStatusTime);
    ActivityName->SetStringKey(row->ItemType == ActivityItemType::SevenDays ? "SevenDaysEvent" : row->Name);
}
