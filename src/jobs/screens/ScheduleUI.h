#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/images/LatestSprite.h"
#include "ui/time/Ticker.h"

class LanguageSwitcher;
class ScheduleInfoBind;
class TimeText;
namespace Engine {
class Button;
class Image;
}  // namespace Engine

/// A panel for one running job, usually a research: its progress, and the button that ends it sooner. The window around
/// it tells which job that is, and hides the panel when there is none.
class ScheduleUI : public Engine::Component {
public:
    void Init(std::shared_ptr<ScheduleInfoBind> bind);
    /// Forgets the job and withdraws the question whether to cancel it. What is shown stays as it is.
    void ClearSchedule();
    /// Also happens once a second.
    void Refresh();

    // The buttons. They do nothing without a job, and the last two only know research.
    void OnClickSpeedUp();
    void OnClickHelp();
    void OnClickFree();
    void OnClickCancel();

    void OnFrame() override;
    void OnDisabled() override { WithdrawQuestion(); }

private:
    bool IsResearch() const;
    void WithdrawQuestion();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::Image> Icon{this, "Icon", Optional};
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText", Optional};
    Engine::Field<LanguageSwitcher> StateText{this, "StateText", Optional};
    Engine::Field<Engine::Image> Bar{this, "Bar", Optional};
    Engine::Field<::TimeText> TimeText{this, "TimeText", Optional};
    Engine::Field<Engine::Button> SpeedUpButton{this, "SpeedUpButton", Optional};
    Engine::Field<Engine::Button> HelpButton{this, "HelpButton", Optional};
    Engine::Field<Engine::Button> FreeButton{this, "FreeButton", Optional};

    std::shared_ptr<ScheduleInfoBind> _schedule;
    LatestSprite _picture;
    Ticker _ticker{1, Ticker::FullInterval::Waits};
};
