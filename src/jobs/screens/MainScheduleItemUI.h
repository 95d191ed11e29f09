#pragma once

#include <memory>
#include <optional>
#include <utility>

#include "engine/motion/Tween.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/LatestSprite.h"

class AmountText;
class BaseScheduleInfo;
class ColorSwitcher;
class LanguageSwitcher;
class SceneObjectSwitch;
class SpriteSwitcher;
class UITextHandler;
enum class ScheduleButtonType : int;
namespace Engine {
class Image;
}

/// A row that shows one line of the schedule bar and follows it each frame. Taps go to the line.
class MainScheduleItemUI : public Engine::Component {
public:
    /// With `policy` the share of the progress that the works bureau's policy gives stands out.
    void Init(std::shared_ptr<BaseScheduleInfo> info, bool policy);
    void UpdateUI();
    void SetButtonType(ScheduleButtonType type, bool interactable);

    void OnClickBar();
    void OnClickButton();

    void OnFrame() override { UpdateUI(); }
    void OnDisabled() override;

private:
    void ShowIcon();
    void ShowProgress();
    void ShowRemainingTime();
    void SetPulse(bool pulses);
    static int FreeTime();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::Image> Background{this, "Background", Optional};  ///< pulses while the job can end for free
    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch", Optional};  ///< 1 for an idle line, else 0
    Engine::Field<SpriteSwitcher> Icon{this, "Icon"};                             ///< by BaseScheduleInfo::IconType
    Engine::Field<SpriteSwitcher> ShipIcon{this, "ShipIcon", Optional};           ///< of a troop, in place of the icon
    Engine::Field<SpriteSwitcher> FrontIcon{this, "FrontIcon", Optional};
    Engine::Field<LanguageSwitcher> Name{this, "Name"};
    Engine::Field<LanguageSwitcher> Status{this, "Status", Optional};
    Engine::Field<Engine::Image> Bar{this, "Bar", Optional};
    Engine::Field<Engine::Image> PolicyBar{this, "PolicyBar", Optional};  ///< behind the other, and longer
    Engine::Field<ColorSwitcher> BarColor{this, "BarColor", Optional};
    Engine::Field<UITextHandler> CountDown{this, "CountDown", Optional};
    Engine::Field<SceneObjectSwitch> ButtonSwitch{this, "ButtonSwitch", Optional};  ///< by ScheduleButtonType
    BoolInvokeEvent ButtonInteractable{this, "ButtonInteractable"};
    // Under these names the tutorial finds the row, its hint and its button.
    StringInvokeEvent SetPluginName{this, "SetPluginName"};
    StringInvokeEvent SetHintContent{this, "SetHintContent"};
    StringInvokeEvent SetButtonPluginName{this, "SetButtonPluginName"};
    BoolInvokeEvent ShowFreeObj{this, "ShowFreeObj"};
    BoolInvokeEvent ShowShipEvent{this, "ShowShipEvent"};
    Engine::Field<AmountText> ShipCountText{this, "ShipCountText", Optional};

    std::shared_ptr<BaseScheduleInfo> _info;
    LatestSprite _picture;
    bool _isPolicy = false;
    std::optional<std::int64_t> _shownTime;
    std::optional<std::pair<ScheduleButtonType, bool>> _shownButton;
    Engine::Tween _tween;   ///< the pulse
    float _tweenAlpha = 0;  ///< the background's before the pulse
};
