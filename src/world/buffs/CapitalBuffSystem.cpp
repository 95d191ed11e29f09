/*
 * Turns the timed jobs of type eCapitalBuff into a list of running buffs and books their abilities
 * as bonuses. Jobs come in through ReloadAllBuff at initialization and later through schedule
 * events; a server notify is handed to ScheduleSystem first and reaches the list by way of the
 * event that follows. AddBuff and RemoveBuff keep _buffs and _bonuses in step, so changes must go
 * through them, apart from ReloadAllBuff, which empties both. The lookups scan _buffs and rely on
 * its entries having a setting, which AddBuff checks before it stores one.
 */
#include "world/buffs/CapitalBuffSystem.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/properties/PropertyManager.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "net/messages/Message.h"
#include "player/system/BonusBook.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "tables/items/CapitalBuffSettings.h"
#include "world/buffs/CapitalBuffEvent.h"

using TableManager::CapitalBuffSetting;
using TableManager::CapitalBuffTypeSetting;
using TableManager::CapitalBuffTypeSettings;

REGISTER_SUBSYSTEM(CapitalBuffSystem);

namespace {

// Gives a shared pointer of its own to the caller, so the buff found stays valid even when the
// caller then removes it from the list. Null when nothing matches.
CapitalBuffSystem::Buff FirstBuff(const std::vector<CapitalBuffSystem::Buff>& buffs, const auto& isWanted) {
    const auto found = std::ranges::find_if(buffs, [&](const auto& buff) { return isWanted(*buff); });
    return found == buffs.end() ? nullptr : *found;
}

}  // namespace

// Members are set in the order of their declaration: BuffId is read from the job before the
// pointer is moved away, and BuffSetting comes last because it needs BuffId. A job with the state
// {7, 3} gives buff 7, one with an empty state gives 0.
CapitalBuffSchedule::CapitalBuffSchedule(std::shared_ptr<ScheduleInfoBind> schedule)
    : BuffId(schedule->State.empty() ? 0 : schedule->State.front()),
      scheduleInfo(std::move(schedule)),
      BuffSetting(TableManager::CapitalBuffSettings::Get(BuffId)) {}

// Read from the shared job at the time of the call, as are the start and the duration below, while
// BuffId and BuffSetting stay as they were at construction. That is why UpdateBuff replaces the
// whole object.
int CapitalBuffSchedule::scheduleId() const {
    HOTFIX(scheduleId);
    return scheduleInfo->UId;
}

std::int64_t CapitalBuffSchedule::startTimeOffset() const {
    HOTFIX(startTimeOffset);
    return scheduleInfo->StartDate;
}

std::int64_t CapitalBuffSchedule::duration() const {
    HOTFIX(duration);
    return scheduleInfo->DurationFinal();
}

CapitalBuffSystem::CapitalBuffSystem() : NetworkSubsystemBase(SystemId), _bonuses(std::make_unique<BonusBook>(*this)) {
    AddDependencySubsystemId(SubsystemType::ScheduleSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

// Defined here because the header only declares BonusBook, and the unique_ptr needs the complete
// type to delete it.
CapitalBuffSystem::~CapitalBuffSystem() = default;

void CapitalBuffSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&CapitalBuffSystem::OnAddCapitalBuff);
    usedEventSystem().RegisterListenerWithObject(&CapitalBuffSystem::OnScheduleChanged, this);
    usedEventSystem().RegisterListenerWithObject(&CapitalBuffSystem::OnNotifyDueSchedule, this);
    usedPropertyManager().AddProperty(PropertyKey::CapitalBuffCount, _capitalBuffCount);
}

void CapitalBuffSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
    usedPropertyManager().RemoveProperty(PropertyKey::CapitalBuffCount);
}

bool CapitalBuffSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // ReloadAllBuff fetches ScheduleSystem without a check of its own, so it must not run before
    // this test has passed.
    if (!GetOtherSystem(SubsystemType::PlayerSystem) || !GetOtherSystem<ScheduleSystem>()) return false;
    ReloadAllBuff();
    return true;
}

void CapitalBuffSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

CapitalBuffSystem::Buff CapitalBuffSystem::TryGetCapitalBuff(int buffId) const {
    HOTFIX(TryGetCapitalBuff, buffId);
    return FirstBuff(_buffs, [=](const CapitalBuffSchedule& buff) { return buff.BuffId == buffId; });
}

// Reads BuffSetting unchecked, which holds only while AddBuff refuses buffs without one.
CapitalBuffSystem::Buff CapitalBuffSystem::TryGetCapitalBuffByType(int typeId) const {
    HOTFIX(TryGetCapitalBuffByType, typeId);
    return FirstBuff(_buffs,
                     [=](const CapitalBuffSchedule& buff) { return buff.BuffSetting->BuffTypeIndex == typeId; });
}

CapitalBuffSystem::Buff CapitalBuffSystem::FindBySchedule(int scheduleId) const {
    HOTFIX(FindBySchedule, scheduleId);
    return FirstBuff(_buffs, [=](const CapitalBuffSchedule& buff) { return buff.scheduleId() == scheduleId; });
}

bool CapitalBuffSystem::HasCapitalBuffActiveInGroup(int typeId) const {
    HOTFIX(HasCapitalBuffActiveInGroup, typeId);
    return TryGetCapitalBuffByType(typeId) != nullptr;
}

// The enumerators equal the type indices of the table, counted from 1, so Shield looks for type 5.
bool CapitalBuffSystem::HasCapitalBuffType(CapitalBuffType type) const {
    HOTFIX(HasCapitalBuffType, type);
    return HasCapitalBuffActiveInGroup(int(type));
}

const CapitalBuffSetting* CapitalBuffSystem::GetConflictBuff(const CapitalBuffTypeSetting& type) const {
    HOTFIX(GetConflictBuff, type);
    const Buff conflict = FirstBuff(_buffs, [&](const CapitalBuffSchedule& buff) {
        const CapitalBuffTypeSetting* const running = CapitalBuffTypeSettings::Get(buff.BuffSetting->BuffTypeIndex);
        // Two buffs conflict when they have the same type id or share a group other than 0. Groups
        // 2 and 2 conflict even across types; 0 and 0 do not, since 0 stands for no group here.
        return running && (running->BuffTypeID == type.BuffTypeID ||
                           (type.Multibuff != 0 && running->Multibuff == type.Multibuff));
    });
    return conflict ? conflict->BuffSetting : nullptr;
}

void CapitalBuffSystem::OnAddCapitalBuff(const Wire::MSG_GS2CL_CAPITAL_BUFF_ADD_NOTIFY& notify) {
    HOTFIX(OnAddCapitalBuff, notify);
    auto* const schedules = GetOtherSystem<ScheduleSystem>();
    if (!schedules || !notify.scheduleInfo || notify.scheduleInfo->type != EScheduleType::eCapitalBuff) return;
    // The buff begins with the event that this sends, which is delivered before ours.
    schedules->AddOrUpdateSchedule(notify.scheduleInfo);
    usedEventSystem().SendEvent(CapitalBuffEvent::OnUpdated());
}

void CapitalBuffSystem::OnScheduleChanged(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleChanged, event);
    using Action = ScheduleListChangeEvent::ActionType;
    if (event.ScheduleType != int(EScheduleType::eCapitalBuff)) return;
    // A removed job is looked up among the buffs here, not in ScheduleSystem, so it does not
    // matter whether that still holds it. A job that never became a buff ends here without an
    // event.
    if (event.Action == Action::Remove) {
        const Buff buff = FindBySchedule(event.ScheduleId);
        if (!buff) return;
        RemoveBuff(buff->BuffId);
    } else {
        const auto* const schedules = GetOtherSystem<ScheduleSystem>();
        const auto schedule = schedules ? schedules->TryGetScheduleByUId(event.ScheduleId) : nullptr;
        if (!schedule) return;
        event.Action == Action::Add ? AddBuff(schedule) : UpdateBuff(schedule);
    }
    UpdateRedPoint();
    usedEventSystem().SendEvent(CapitalBuffEvent::OnUpdated());
}

void CapitalBuffSystem::OnNotifyDueSchedule(const NotifyDueScheduleEvent& event) {
    HOTFIX(OnNotifyDueSchedule, event);
    if (!event.scheduleInfo || event.scheduleInfo->Type != EScheduleType::eCapitalBuff) return;
    // By the job, since another one may carry the same buff by now.
    if (const Buff buff = FindBySchedule(event.scheduleInfo->UId)) RemoveBuff(buff->BuffId);
}

void CapitalBuffSystem::ReloadAllBuff() {
    HOTFIX(ReloadAllBuff);
    // The bonuses go first and all together, so that the buffs added again below are not counted
    // twice.
    _bonuses->TakeBackAll();
    _buffs.clear();
    for (const auto& schedule : NeedOtherSystem<ScheduleSystem>().GetAllSchedule())
        if (schedule->Type == EScheduleType::eCapitalBuff) AddBuff(schedule);
    usedEventSystem().SendEvent(CapitalBuffEvent::OnInitialized());
    UpdateRedPoint();
}

void CapitalBuffSystem::AddBuff(const std::shared_ptr<ScheduleInfoBind>& schedule) {
    HOTFIX(AddBuff, schedule);
    // A job known already is taken out first, with its bonuses, since its new state may name
    // another buff. If the new one is then refused, the old one stays gone.
    if (const Buff before = FindBySchedule(schedule->UId)) RemoveBuff(before->BuffId);
    const auto buff = std::make_shared<CapitalBuffSchedule>(schedule);
    // The first job with a given buff wins: while buff 7 runs, a second job for 7 changes nothing.
    // This keeps the ids in _buffs unique, on which RemoveBuff relies.
    if (!buff->BuffSetting || TryGetCapitalBuff(buff->BuffId)) return;
    _buffs.push_back(buff);
    AddBuffAbility(*buff->BuffSetting);
}

void CapitalBuffSystem::UpdateBuff(const std::shared_ptr<ScheduleInfoBind>& schedule) {
    HOTFIX(UpdateBuff, schedule);
    // Only a job that has a buff here is replaced; a change to one that was passed over starts
    // nothing.
    if (FindBySchedule(schedule->UId)) AddBuff(schedule);
}

void CapitalBuffSystem::RemoveBuff(int buffId) {
    HOTFIX(RemoveBuff, buffId);
    // Erases one entry at most, as ids are unique. An id that is not in the list erases none.
    std::erase_if(_buffs, [=](const Buff& buff) { return buff->BuffId == buffId; });
    RemoveBuffAbility(buffId);
}

void CapitalBuffSystem::AddBuffAbility(const CapitalBuffSetting& buff) {
    HOTFIX(AddBuffAbility, buff);
    // An ability id of 0 marks an unused place. The others are booked under one source made from
    // the buff's id, so RemoveBuffAbility can take them back with a single call.
    for (const int abilityId : {buff.AbilityID, buff.AbilityID2, buff.AbilityID3})
        if (abilityId != 0) _bonuses->AddAbility(BonusBook::Source(buff.CapitalBuffID), abilityId);
}

void CapitalBuffSystem::RemoveBuffAbility(int buffId) {
    HOTFIX(RemoveBuffAbility, buffId);
    _bonuses->TakeBack(BonusBook::Source(buffId));
}

void CapitalBuffSystem::UpdateRedPoint() {
    HOTFIX(UpdateRedPoint);
    _capitalBuffCount.SetValue(int(std::ranges::count_if(_buffs, [](const Buff& buff) {
        const CapitalBuffTypeSetting* const type = CapitalBuffTypeSettings::Get(buff->BuffSetting->BuffTypeIndex);
        // A buff whose type has no row still counts; only a row with Tab 0 hides it. Three buffs
        // with Tab 0, Tab 2 and no row give 2.
        return !type || type->Tab != 0;
    })));
}
