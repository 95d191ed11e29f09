/*
 * Combines the chosen ship type with the current job and shows either the job's progress or the
 * busy hint.
 */
#include "ships/screens/shipyard/ShipProgressView.h"

#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/HomeBase.h"
#include "ships/ShipProgressInfo.h"
#include "ships/screens/shipyard/ShipyardController.h"

ENGINE_COMPONENT(ShipProgressView);

void ShipProgressView::OnCreated() {
    ProductProgressView::OnCreated();
    _controller->ShipTypeViewContainer().Register(this);
    _controller->ProgressViewContainer().Register(this);
}

void ShipProgressView::Refresh(const EShipType& shipType) {
    _focusType = shipType;
    RefreshContent();
}

void ShipProgressView::Refresh(const std::shared_ptr<ShipProgressInfo>& info) {
    GetObject().SetActive(info != nullptr);
    // The last job is kept when the work ends; the object is already off then.
    if (!info) return;
    _progressInfo = info;
    RefreshContent();
}

void ShipProgressView::RefreshContent() {
    // Before the first job _progressInfo is null, so choosing a type must not reach the other two
    // tests.
    const bool isShown = _progressInfo && _progressInfo->ShipType() == _focusType &&
                         _progressInfo->scheduleInfo->Type == _controller->GetScheduleType();
    if (isShown) RefreshView(_progressInfo);
    SetEnabled(isShown);
    _viewGo.Raise(isShown);
    _busyHintGo.Raise(!isShown);
}
