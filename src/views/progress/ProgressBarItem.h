/*
 * Declares the row that ProgressBarController fills: UpdateSchedule supplies the job and its time,
 * UpdateTroop the details of the troop, and the click handlers act on what was stored last.
 */
#pragma once

#include <memory>

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"

class ScheduleInfoBind;
// The fixed underlying type lets _buttonType be held by value without the list of enumerators.
enum class ScheduleButtonType : int;
class Troop;
struct TroopContent;

/// A troop of the player with what it is doing and how long that takes; see ProgressBarController.
class ProgressBarItem : public Engine::Component {
public:
    void UpdateSchedule(std::shared_ptr<ScheduleInfoBind> schedule);
    // Sets the icon and the button through the two setters below.
    void UpdateTroop(const Troop& troop, const TroopContent& content);
    void SetIconType(int type);
    void SetButtonType(ScheduleButtonType type, bool interactable);

    /// Shows the troop on the world map.
    void OnBarClick();
    void OnButtonClick();

private:
    // Needs a _bind; OnButtonClick checks it beforehand.
    void RecallTroop();

    Engine::Field<SpriteSwitcher> IconImage{this, "IconImage"};
    Engine::Field<LanguageSwitcher> nameLanguageSwitcher{this, "nameLanguageSwitcher"};
    Engine::Field<TimeText> timeText{this, "timeText"};
    Engine::Field<Engine::Slider> slider{this, "slider"};
    // Clicks on it are bound to OnButtonClick here.
    Engine::Field<Engine::Button> ActionButton{this, "ActionButton", &ProgressBarItem::OnButtonClick};
    Engine::Field<SpriteSwitcher> ButtonImage{this, "ButtonImage"};
    BoolInvokeEvent ShowShipEvent{this, "ShowShipEvent"};
    Engine::Field<AmountText> ShipCountText{this, "ShipCountText"};

    // Null until the first UpdateSchedule; the click handlers check for that.
    std::shared_ptr<ScheduleInfoBind> _bind;
    ScheduleButtonType _buttonType{};
};
