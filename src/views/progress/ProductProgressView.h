#pragma once

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/PictureEvents.h"
#include "views/progress/IProductInfo.h"
#include "views/progress/Timer.h"

/// Tells data all that there is to show about a production under way.
class ProductProgressView : public BaseComponent, public IProductDisplayer {
public:
    void RefreshView(std::shared_ptr<IProductInfo> info) override;
    /// Opens the window with the items that speed the production up.
    void SpeedUp();

    void OnCreated() override;
    void OnFrame() override;

protected:
    virtual void OnScheduleEnd() {}

    const std::shared_ptr<IProductInfo>& Info() const { return _info; }

private:
    void UpdateScheduleView();
    void OnTimer(bool isOver, std::int64_t remainingTime, float elapsedRate);

    StringInvokeEvent _level{this, "_level"};
    StringInvokeEvent _amount{this, "_amount"};
    StringInvokeEvent _state{this, "_state"};  ///< with the key of the text
    StringInvokeEvent _remainTime{this, "_remainTime"};
    SpriteInvokeEvent _icon{this, "_icon"};
    FloatInvokeEvent _elapsedRate{this, "_elapsedRate"};

    Timer _timer;
    std::shared_ptr<IProductInfo> _info;
    int _scheduleId = 0;
};
