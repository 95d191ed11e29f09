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
#include "services/time/WireTime.h"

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
    _isEnd = false;
    guilds->RequestWarehouseLog(0);
    OnRecvLog();  // the log is empty now
}

void TaxRecordListScrollView::OnRecvLog() {
    HOTFIX(OnRecvLog);
    _isWaiting = false;
    const auto log = WarehouseLog();
    _emptyText->SetActive(log.empty());
    _rows.Update(
        *_listItem, log,
        [this, last = int(log.size()) - 1](TaxRecordListItem& row, const GuildWarehouseLogExt& entry, int index) {
            constexpr int NearEnd = 4;
            if (index == last) _isEnd = true;
            if (index <= last - NearEnd) _isEnd = false;
            row.Set(entry);
        });
}

void TaxRecordListScrollView::OnValueChange(Engine::Vector2 position) {
    HOTFIX(OnValueChange, position);
    constexpr float Pulled = -0.05f;
    constexpr int MostDays = 2;
    if (!_isEnd || _isWaiting || position.y >= Pulled) return;
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->WareHouseInfo() || guilds->WareHouseInfo()->WarehouseLog().empty()) return;
    _isWaiting = true;
    const int last = guilds->WareHouseInfo()->GetLastLogTime();
    const TimeManager& time = *TimeManager::Instance();
    const auto age = time.ServerDateTimeToLocal() - time.ToLocalTime(Utility::Time::WireTimeStart + last);
    if (age.Days() <= MostDays) guilds->RequestWarehouseLog(last);
}
