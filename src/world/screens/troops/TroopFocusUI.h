#pragma once

#include "engine/ui/Button.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIRootHandler.h"

class March;
class MarchUpdateEvent;
class ScheduleInfoBind;
class UITextHandler;
namespace Engine {
class Animator;
class Text;
}  // namespace Engine

/// The panel about the march that the camera follows: who leads it, where it goes and how long that takes. The player
/// can hurry his own marches and call them back. It closes when the map hears a TroopFocusUICloseEvent.
class TroopFocusUI : public Utility::UI::UIRootHandler {
public:
    struct TroopFocusInitData : Engine::Data {
        explicit TroopFocusInitData(std::shared_ptr<March> march) : MarchInst(std::move(march)) {}

        std::shared_ptr<March> MarchInst;
        bool IsInit = true;  ///< the panel has not shown it yet
    };

    void OnCreated() override;
    void OnShow() override;
    void OnFrame() override;

    void OnClickCoordinate();
    void OnClickInformation();
    void OnClickSpeedUp();
    void OnClickReturn();
    void HideWithAnimation();
    void HideDirectly();

private:
    void Init(std::shared_ptr<March> march);
    void ShowButtons();
    void SetCountDown();
    void OnRecvMarchUpdate(const MarchUpdateEvent& event);
    void OnDebugInfo(bool pre, bool now);
    /// The job of the player's troop; null without one.
    std::shared_ptr<ScheduleInfoBind> OwnSchedule() const;
    bool IsOwnRally() const;

    Engine::Field<UITextHandler> DebugAreaObjIDText{this, "DebugAreaObjIDText"};
    Engine::Field<Engine::Animator> animator{this, "animator"};
    Engine::Field<Engine::Text> TroopName{this, "TroopName"};
    Engine::Field<UITextHandler> CoordinateText{this, "CoordinateText"};
    Engine::Field<TimeText> CountDownText{this, "CountDownText"};
    Engine::Field<Engine::Button> ReturnButton{this, "ReturnButton", &TroopFocusUI::OnClickReturn};
    Engine::Field<Engine::Button> InformationButton{this, "InformationButton", &TroopFocusUI::OnClickInformation};
    Engine::Field<Engine::Button> SpeedUpButton{this, "SpeedUpButton", &TroopFocusUI::OnClickSpeedUp};

    std::shared_ptr<TroopFocusInitData> _initData;
    int _troopID = 0;      ///< the player's own in the march; 0 without one
    float _timeStamp = 0;  ///< seconds since the last refresh of the countdown
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
};
