#pragma once

#include "engine/template/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/component/BaseComponent.h"
#include "services/localisation/LanguageSwitcher.h"
#include "views/progress/IProductInfo.h"

class SpeedUpRequester;
class ScheduleInfoBind;

/// A bar for a production under way. It slides in when one begins and out when there is none.
class ProductProcessBar : public BaseComponent, public IProductDisplayer {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;

    Engine::Callback<void()> onCancel;
    Engine::Callback<void()> onSpeedUp;
    Engine::Event<> onProcessBarShow{this, "_onProcessBarShow"};
    Engine::Event<> onProcessBarHide{this, "_onProcessBarHide"};

    void RefreshView(std::shared_ptr<IProductInfo> info) override;
    void SetLevel(int level);
    void SetAmount(int amount);
    void SetTypeIconResourceId(int id);
    /// The bar stays as it is and follows the job no longer.
    void StopProcess();

    // The buttons.
    void DoSpeedUp();
    void DoCancel();

    void OnEnabled() override;
    void OnFrame() override { CheckScheduleInfo(); }

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    static constexpr float SlideSeconds = 0.6f;

    void UpdateScheduleView();
    void CheckScheduleInfo();
    void SlideTo(const Engine::Vector3& point);

    Engine::Field<Engine::Text> _level{this, "_level"};
    Engine::Field<Engine::Text> _amount{this, "_amount"};
    Engine::Field<Engine::Text> _leftTime{this, "_leftTime"};
    Engine::Field<LanguageSwitcher> _productState{this, "_productState"};
    Engine::Field<Engine::Image> _typeIcon{this, "_typeIcon"};
    Engine::Field<Engine::Image> _processBar{this, "_processBar"};
    Engine::Field<bool> _playWhenRefresh{this, "_playWhenRefresh", true};  ///< slides; otherwise it stays in its place
    Engine::Field<Engine::Vector3> _pointShow{this, "_pointShow"};
    Engine::Field<Engine::Vector3> _pointHide{this, "_pointHide"};
    Engine::Field<SpeedUpRequester> _speedUpRequester{this, "_speedUpRequester", Engine::Unset::StaysEmpty};

    int _scheduleId = 0;
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
};
