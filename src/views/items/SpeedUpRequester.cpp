/*
 * Opens the speed-up window for the job it holds, and does nothing without one. The two instance
 * methods differ just in the store number that they hand to Open.
 */
#include "views/items/SpeedUpRequester.h"

#include "app/CommonNames.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "items/SpeedUpItemUiInitData.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/HomeBase.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(SpeedUpRequester);

void SpeedUpRequester::ShowSpeedUpWindow() {
    HOTFIX(ShowSpeedUpWindow);
    if (_scheduleInfo) Open(*_scheduleInfo, ConstantDefine::SpeedUpStoreNumber);
}

void SpeedUpRequester::RequestSpeedUp() {
    HOTFIX(RequestSpeedUp);
    if (_scheduleInfo) Open(*_scheduleInfo);
}

// Static, so a caller with a job at hand needs no component. The window data gets the job's UId,
// not the job itself.
void SpeedUpRequester::Open(const ScheduleInfoBind& job, int storeNumber) {
    HOTFIX_STATIC(SpeedUpRequester, Open, job, storeNumber);
    const auto data = std::make_shared<SpeedUpItemUiInitData>(job.UId, EScheduleType::eUnknown);
    data->storeNumber = storeNumber;
    UIManager::Instance()->Show(UIName::SpeedUpItemUseUI, data);
}
