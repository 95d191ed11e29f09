/*
 * Fills a scrolling list from the log that the alliance subsystem holds, and asks for older
 * entries when the player pulls past the end. Activation requests the log from 0. An answer
 * arrives as an event, ends the wait and updates the rows from the subsystem's log. While
 * _isWaiting is set no further page is requested by pulling, and a timer clears it if no answer
 * comes.
 */
#include "alliance/screens/warehouse/TaxRecordListScrollView.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/model/WareHouseInfo.h"
#include "alliance/screens/warehouse/TaxRecordListItem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"

ENGINE_COMPONENT(TaxRecordListScrollView);

namespace {

/// Empty until the warehouse is loaded.
WareHouseInfo::Log WarehouseLog() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    return guilds && guilds->WareHouseInfo() ? guilds->WareHouseInfo()->WarehouseLog() : WareHouseInfo::Log();
}

}  // namespace

void TaxRecordListScrollView::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<WarehouseLogResponseEvent>(&TaxRecordListScrollView::OnRecvLog);
}

void TaxRecordListScrollView::OnEnabled() {
    HOTFIX(OnEnabled);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    guilds->RequestWarehouseLog(0);
    OnRecvLog();  // the log is empty now
}

void TaxRecordListScrollView::StopWaiting() {
    HOTFIX(StopWaiting);
    _isWaiting = false;
    // The id is set to 0 before the timer is cancelled, so a second call finds nothing left to
    // cancel.
    if (const int timer = std::exchange(_timerId, 0)) Unschedule(timer);
}

void TaxRecordListScrollView::OnRecvLog() {
    HOTFIX(OnRecvLog);
    StopWaiting();
    const auto log = WarehouseLog();
    _emptyText->SetActive(log.empty());
    _rows.Update(
        *_listItem, log,
        [this, last = int(log.size()) - 1](TaxRecordListItem& row, const GuildWarehouseLogExt& entry, int index) {
            // Rows are reused, so one that held the last entry must give up that role when it gets
            // another. With 20 entries last is 19: the row set for index 19 is remembered, and
            // forgotten once it is set for index 5.
            if (index == last)
                _lastRow = &row;
            else if (_lastRow == &row)
                _lastRow = nullptr;
            row.Set(entry);
        });
}

void TaxRecordListScrollView::OnValueChange(Engine::Vector2 position) {
    HOTFIX(OnValueChange, position);
    constexpr float Pulled = -0.05f;
    constexpr int MostDays = 2;
    constexpr float MostSeconds = 30;  // an answer that is lost is not reported
    const bool isEnd = _lastRow && _lastRow->GetObject().IsActive();
    // The list must be pulled strictly below the limit while the last row is active: -0.06 asks
    // for a page, -0.05 does not.
    if (!isEnd || _isWaiting || position.y >= Pulled) return;
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->WareHouseInfo() || guilds->WareHouseInfo()->WarehouseLog().empty()) return;
    // Set before the age is checked. When the last entry is too old, the flag stays on without a
    // timer, and further pulls stop above until OnRecvLog runs again.
    _isWaiting = true;
    const int last = guilds->WareHouseInfo()->GetLastLogTime();
    const auto age = TimeManager::Instance()->ServerDateTime() - Utility::Time::ServerTimeOf(last);
    // An age whose Days() is 2 still asks for more; 3 does not.
    if (age.Days() > MostDays) return;
    guilds->RequestWarehouseLog(last);
    _timerId = Schedule(MostSeconds, &TaxRecordListScrollView::StopWaiting, true);
}
