/*
 * Collects the jobs, idle places, marches, gate and golden quest into lines grouped by title, and
 * shows the groups of one category at a time. Events merely set _isDue; the next frame on which
 * the systems are ready rebuilds the lines in RefreshSchedule, checks that the open category still
 * has some, and draws rows, counts, toggles and badges from the same _scheduleDict. The rebuild
 * has to come first, as the later steps read nothing but its result, apart from the free time and
 * the state of the quest.
 */
#include "jobs/screens/MainScheduleUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "defences/wall/CityWallSystem.h"
#include "defences/wall/GateBind.h"
#include "defences/wall/GateScheduleInfo.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "events/catalogue/QuestEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/catalogue/TutorialEvents.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/GoldenQuestScheduleInfo.h"
#include "jobs/schedules/EmptyScheduleInfo.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "jobs/screens/MainScheduleItemUI.h"
#include "jobs/screens/MainScheduleTitleUI.h"
#include "jobs/screens/MainScheduleToggleUI.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "ships/ShipSystem.h"
#include "tables/base/ConditionSettings.h"
#include "ui/lists/ListScrollRect.h"
#include "world/fleets/FleetEvents.h"

ENGINE_COMPONENT(MainScheduleUI);

namespace {

constexpr float SlideSeconds = 0.5f;
/// The condition of the golden quests and of the power towers.
constexpr int LaterFeatures = 800014;

// The check also hands back the condition that failed, which is of no use here.
bool AreLaterFeaturesOpen() {
    const TableManager::ConditionSetting* failed = nullptr;
    return ConditionCheck::CheckConditions(TableManager::ConditionSettings::GetConditionByOtherId(LaterFeatures),
                                           failed);
}

/// A new connection begins without jobs and without what they are about.
bool IsAllLoaded() {
    return Subsystems::SystemManagerExtension::ProcessWideManager()->IsAllSystemReady();
}

}  // namespace

// Registers one listener for each event type. None of them looks at the event's content, since the
// rebuild reads the current state from the systems anyway.
template <class... Events>
void MainScheduleUI::ListenToChanges() {
    (RegisterListener<Events>([this] { _isDue = true; }), ...);
}

void MainScheduleUI::OnEnabled() {
    HOTFIX(OnEnabled);
    // Many of them in one frame cost no more than one.
    ListenToChanges<Subsystems::OnAllSysteManagerReadyEvent, ScheduleListInitializeEvent, ScheduleListChangeEvent,
                    TroopAddedEvent, TroopModifiedEvent, TroopRemovedEvent, NotifyShipRefreshEvent, OnSpaceInfoChanged,
                    OnNewbieChapterEnd, OnGoldenQuestAccepted, OnGoldenQuestDeleted, OnGoldenQuestGiveUp,
                    OnGoldenQuestNotify, OnGoldenQuestReward>();
    // The rows follow with the next change.
    RegisterListener<NotifyGateRefresh>(&MainScheduleUI::OnGateScheduleChanged);
    // Shows the present state without waiting for an event. If the systems are not ready yet,
    // _isDue stays set and OnFrame tries again.
    Refresh();
}

void MainScheduleUI::OnFrame() {
    HOTFIX(OnFrame);
    // The flag is kept while the systems load, so a change that comes in meanwhile is not lost.
    if (_isDue && IsAllLoaded()) Refresh();
    // A job becomes free to end just because time passes, and no event tells of it. The badge is
    // therefore worked out again at each tick, but not while no job could use the free time.
    if (_anyFreeTime && _ticker.Ticks(GetRuntime().Time().delta)) RefreshGrowSchedule();
}

void MainScheduleUI::Refresh() {
    HOTFIX(Refresh);
    RefreshSchedule();
    // The rebuild may have taken the last line of the open category. When the last march ends
    // while Troop is open, the bar goes over to Growing.
    CheckScheduleExist(int(_curScheduleType));
    RefreshUI();
}

// The type is a ShowScheduleType as a number. A waiting change is taken in first, so that the wish
// is checked against the current lines; a category without lines opens Growing instead.
void MainScheduleUI::ShowSchedule(int type, bool animation) {
    HOTFIX(ShowSchedule, type, animation);
    if (_isDue) RefreshSchedule();
    CheckScheduleExist(type);
    RefreshUI();
    // An earlier slide that is still running would go on moving the bar against the new one, or
    // away from the place set directly.
    _scheduleTweener.Stop();
    Engine::RectTransform& rect = *GetTransform().AsRect();
    Engine::Vector2 place = rect.AnchoredPosition();
    // Hidden, the bar stands two of its own widths to the left: a width of 300 gives -600. The
    // height is left as it is. This reads the checked category, not the one asked for.
    place.x = _curScheduleType == ShowScheduleType::Hide ? -2 * rect.SizeDelta().x : 0;
    if (animation)
        _scheduleTweener = Engine::MoveAnchoredTo(rect, place, SlideSeconds);
    else
        rect.SetAnchoredPosition(place);
}

// The categories.

ShowScheduleType MainScheduleUI::GetShowScheduleTypeByScheduleTitle(MainScheduleTitle title) {
    HOTFIX_STATIC(MainScheduleUI, GetShowScheduleTypeByScheduleTitle, title);
    switch (title) {
        case MainScheduleTitle::Shelter:
        case MainScheduleTitle::PowerTower:
        case MainScheduleTitle::Maintenance:
        case MainScheduleTitle::Gate:
            return ShowScheduleType::Military;
        case MainScheduleTitle::GoldenQuest:
            return ShowScheduleType::Special;
        case MainScheduleTitle::Troop:
            return ShowScheduleType::Troop;
        default:
            return ShowScheduleType::Growing;
    }
}

// Looks at the groups and not at their lines. That is enough because a group comes into being with
// its first line and is removed as a whole.
bool MainScheduleUI::HasSchedule(ShowScheduleType type) const {
    HOTFIX(HasSchedule, type);
    return std::ranges::any_of(
        _scheduleDict, [type](const auto& group) { return GetShowScheduleTypeByScheduleTitle(group.first) == type; });
}

// Hide is kept as it is, for it stands for no category. Growing is the last resort and is taken
// without a further check.
void MainScheduleUI::CheckScheduleExist(int type) {
    HOTFIX(CheckScheduleExist, type);
    _curScheduleType = ShowScheduleType(type);
    if (_curScheduleType != ShowScheduleType::Hide && !HasSchedule(_curScheduleType))
        _curScheduleType = ShowScheduleType::Growing;
}

// The lines.

void MainScheduleUI::AddMainScheduleInfo(MainScheduleTitle title, Line line) {
    HOTFIX(AddMainScheduleInfo, title, line);
    // Jobs whose kind has no place in the bar come with Max and are dropped here, so callers need
    // not sort them out.
    if (title != MainScheduleTitle::Max) _scheduleDict[title].push_back(std::move(line));
}

void MainScheduleUI::RefreshSchedule() {
    HOTFIX(RefreshSchedule);
    // While the systems are not ready the old lines stay, and the flag makes OnFrame come back.
    _isDue = !IsAllLoaded();
    if (_isDue) return;
    // The steps below append, so without this each rebuild would double the lines. Within a group
    // they also fix the order: idle lines stand before running jobs.
    _scheduleDict.clear();
    _anyFreeTime = false;
    if (auto* const schedules = GetSubsystem<ScheduleSystem>()) {
        AddIdleLines(*schedules);
        AddRunningJobs(*schedules);
        AddShipyards(*schedules);
        AddTroops(*schedules);
    }
    // Neither of these depends on the ScheduleSystem as a whole: a burning gate and the quest get
    // their lines without it.
    OnGateScheduleChanged();
    RefreshGoldenQuest();
}

void MainScheduleUI::AddIdleLines(const ScheduleSystem& schedules) {
    HOTFIX(AddIdleLines, schedules);
    using enum EScheduleType;
    // Shipyards are not in this list, because each of them gets its own idle line in AddShipyards.
    for (const EScheduleType type : {eCity_Building_Work, eResearch, eHide_Army, ePowerTower_Building, eFix_Ship}) {
        // The builders are one and the same.
        const bool isWorking =
            schedules.TryGetScheduleByType(type) ||
            (type == eCity_Building_Work && schedules.TryGetScheduleByType(eCity_Building_Work_Remove));
        if (!isWorking && IsIdleType(type))
            AddMainScheduleInfo(ScheduleSystem::GetMainScheduleTitle(type), std::make_shared<EmptyScheduleInfo>(type));
    }
}

// Tells whether an idle line makes sense for a kind of job, which mostly means that its building
// has reached level 1. Without the BuildingSystem no building counts as standing.
bool MainScheduleUI::IsIdleType(EScheduleType type) {
    HOTFIX_STATIC(MainScheduleUI, IsIdleType, type);
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    const auto stands = [buildings](int buildingId) {
        return buildings && buildings->GetMaxBuildingLevel(buildingId) > 0;
    };
    switch (type) {
        case EScheduleType::eResearch:
            return stands(ConstantDefine::TechCenterId);
        case EScheduleType::eHide_Army:
            return stands(ConstantDefine::ShelterId);
        case EScheduleType::eFix_Ship: {
            const auto* const ships = GetSubsystem<ShipSystem>();
            // An idle repair is offered only when there is something to repair.
            return stands(ConstantDefine::MaintenanceId) && ships && ships->ShipDamagedSet().IsAnyShip();
        }
        case EScheduleType::ePowerTower_Building:
            return AreLaterFeaturesOpen();
        // Of the kinds that AddIdleLines asks about, this leaves building work, which can always
        // be idle.
        default:
            return true;
    }
}

void MainScheduleUI::AddRunningJobs(const ScheduleSystem& schedules) {
    HOTFIX(AddRunningJobs, schedules);
    for (const auto& schedule : schedules.GetAllSchedule()) {
        const MainScheduleTitle title = ScheduleSystem::GetMainScheduleTitle(schedule->Type);
        // These have lines of their own.
        if (title == MainScheduleTitle::Shipyard || title == MainScheduleTitle::Troop ||
            title == MainScheduleTitle::Gate)
            continue;
        AddMainScheduleInfo(title, std::make_shared<NormalScheduleInfo>(schedule, false));
        // Once one job can use the free time this stays true until the next rebuild, and OnFrame
        // keeps the badge current for as long.
        _anyFreeTime = _anyFreeTime || schedule->CanUseVipFreeTime();
    }
}

// Goes by the buildings, not by the jobs, so that a shipyard without work shows up as well. The
// ShipSystem leads from the place to the id of its job; if no such job is found, the line is an
// empty one. Two shipyards with one at work give two lines.
void MainScheduleUI::AddShipyards(const ScheduleSystem& schedules) {
    HOTFIX(AddShipyards, schedules);
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!buildings || !ships) return;
    std::vector<std::shared_ptr<BuildingSpaceInfo>> shipyards;
    buildings->GetSpaceInfoByBuildingId(ConstantDefine::ShipyardId, shipyards, true);
    for (const auto& space : shipyards) {
        const int spaceId = space->SpaceId;
        if (auto job = schedules.TryGetScheduleByUId(ships->GetScheduleIdFromSpaceId(spaceId)))
            AddMainScheduleInfo(MainScheduleTitle::Shipyard,
                                std::make_shared<ShipyardScheduleInfo>(std::move(job), spaceId));
        else
            AddMainScheduleInfo(MainScheduleTitle::Shipyard, std::make_shared<ShipyardEmptyScheduleInfo>(spaceId));
    }
}

// Troops without a job of their own are in the list too, so they get a line like the others.
void MainScheduleUI::AddTroops(ScheduleSystem& schedules) {
    HOTFIX(AddTroops, schedules);
    std::vector<std::shared_ptr<ScheduleInfoBind>> marches;
    schedules.GetTroopScheduleList(marches);
    for (auto& march : marches)
        AddMainScheduleInfo(MainScheduleTitle::Troop, std::make_shared<NormalScheduleInfo>(std::move(march), false));
}

// Serves both the rebuild and the gate's own event. In the second case the other groups stay, so
// the old gate lines have to go first or they would appear twice.
void MainScheduleUI::OnGateScheduleChanged() {
    HOTFIX(OnGateScheduleChanged);
    _scheduleDict.erase(MainScheduleTitle::Gate);
    const auto* const wall = GetSubsystem<CityWallSystem>();
    // A burning gate has a line without any job behind it. It is added before the jobs and so
    // stands above them.
    if (const auto gate = wall ? wall->Gate() : nullptr; gate && gate->state == EGateState::eBurning)
        AddMainScheduleInfo(MainScheduleTitle::Gate, std::make_shared<GateScheduleInfo>(gate));
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    if (!schedules) return;
    // AddRunningJobs leaves these out, so this is where they come in.
    for (const auto& schedule : schedules->GetAllSchedule())
        if (ScheduleSystem::GetMainScheduleTitle(schedule->Type) == MainScheduleTitle::Gate)
            AddMainScheduleInfo(MainScheduleTitle::Gate, std::make_shared<NormalScheduleInfo>(schedule, false));
}

void MainScheduleUI::RefreshGoldenQuest() {
    HOTFIX(RefreshGoldenQuest);
    _scheduleDict.erase(MainScheduleTitle::GoldenQuest);
    const auto* const quests = GetSubsystem<AchievementSystem>();
    if (!quests || !AreLaterFeaturesOpen()) return;
    const GoldenQuestInfo& quest = quests->GoldQuestGroup().CurrentQuest();
    Debug::LogFormat("#8971 MainScheduleUI{0}", quest.value);
    // One line is added whatever the state of the quest. With the features closed, the method has
    // returned and the group stays away.
    AddMainScheduleInfo(MainScheduleTitle::GoldenQuest, std::make_shared<GoldenQuestScheduleInfo>(quest));
}

// The rows and toggles.

void MainScheduleUI::RefreshUI() {
    HOTFIX(RefreshUI);
    // A hidden bar keeps its former rows, so they remain in place while it slides out. Counts,
    // toggles and badges are brought up to date regardless.
    if (_curScheduleType != ShowScheduleType::Hide) ShowScheduleDict();
    RefreshHint();
    RefreshToggle();
    RefreshBadges();
}

void MainScheduleUI::ShowScheduleDict() {
    HOTFIX(ShowScheduleDict);
    for (const auto& [title, lines] : _scheduleDict) {
        if (lines.empty() || GetShowScheduleTypeByScheduleTitle(title) != _curScheduleType) continue;
        // The title is copied into the function, which therefore does not depend on the loop's
        // variables.
        _rows.Add(*TitleUI, [title = title](MainScheduleTitleUI& row) { row.Init(title); });
        // False means no policy share: the row shows its progress in a single bar.
        _rows.Add(*ItemUI, lines, [](MainScheduleItemUI& row, const Line& line) { row.Init(line, false); });
    }
    _rows.Update();
}

// Adds up the groups of each category, as lines at work out of all lines. One building job, an
// idle research and two shipyards with one at work give 1+0+1 out of 1+1+2, shown as 2/4. A
// category without lines gets no new text, but RefreshToggle hides its toggle.
void MainScheduleUI::RefreshHint() {
    HOTFIX(RefreshHint);
    std::map<ShowScheduleType, std::pair<std::size_t, std::size_t>> counts;
    for (const auto& [title, lines] : _scheduleDict) {
        auto& [working, all] = counts[GetShowScheduleTypeByScheduleTitle(title)];
        working += std::size_t(std::ranges::count_if(lines, [](const Line& line) { return !line->IsIdleSchedule(); }));
        all += lines.size();
    }
    for (const auto& [type, count] : counts)
        Toggle(type).SetHintText(Core::Format("{0}/{1}", count.first, count.second));
}

void MainScheduleUI::RefreshToggle() {
    HOTFIX(RefreshToggle);
    // The position in Toggles is taken as the value of ShowScheduleType, so the two orders must
    // agree.
    for (std::size_t i = 0; i < Toggles.Size(); ++i) {
        const auto type = ShowScheduleType(i);
        if (!HasSchedule(type))
            Toggles[i]->HideAll();
        else if (type == _curScheduleType)
            Toggles[i]->ShowToggle();
        else
            Toggles[i]->HideToggle();
    }
}

void MainScheduleUI::RefreshBadges() {
    HOTFIX(RefreshBadges);
    RefreshGrowSchedule();
    const auto* const quests = GetSubsystem<AchievementSystem>();
    const bool isFinished = quests && quests->GoldQuestGroup().CurrentQuest().state == EGoldQuestState::eFinished;
    using enum MainScheduleToggleUI::State;
    // Read from the quest itself and not from its line, so the mark is set back to Normal even
    // when the group is gone.
    Toggle(ShowScheduleType::Special).SwitchState(isFinished ? Finish : Normal);
}

// Free outranks AnyIdle, and AnyIdle outranks Normal. With a free time of 300, a job that may use
// it and has 280 left gives Free, while one with 301 left does not.
void MainScheduleUI::RefreshGrowSchedule() {
    HOTFIX(RefreshGrowSchedule);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const int freeTime = player ? player->FreeSpeedUpTime().Value() : 0;
    auto state = MainScheduleToggleUI::State::Normal;
    for (const auto& [title, lines] : _scheduleDict) {
        if (GetShowScheduleTypeByScheduleTitle(title) != ShowScheduleType::Growing) continue;
        for (const Line& line : lines) {
            // Nothing outranks Free, so the search ends here.
            if (line->IsCanUseVipFreeTime() && line->GetRemainTime() <= freeTime)
                return Toggle(ShowScheduleType::Growing).SwitchState(MainScheduleToggleUI::State::Free);
            // No early end here, since a later line may still turn out to be free.
            if (line->IsIdleSchedule()) state = MainScheduleToggleUI::State::AnyIdle;
        }
    }
    Toggle(ShowScheduleType::Growing).SwitchState(state);
}
