#pragma once

#include <memory>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "world/screens/fleets/CaptainSkillTexts.h"

class CaptainIconUI;

/// Tells about one captain, and selects or removes him. The arrows lead to others.
class FleetCaptainInformationUI : public Engine::Component {
public:
    Engine::Callback<void()> RemoveEvent, SelectEvent, UpEvent, DownEvent;

    void Init(std::shared_ptr<Captain> captain, bool selected);
    /// The captain has left the fleet. If he is shown, he can be selected again.
    void CancelSelect(int captainId);

    // These two hide the panel.
    void SelectCaptain();
    void RemoveCaptain();
    void OnClickUp();
    void OnClickDown();

private:
    void SetAbility();
    void ShowButton(bool selected);

    Engine::Field<CaptainIconUI> CaptainIcon{this, "CaptainIcon"};
    Engine::Field<UITextHandler> FleetSizeText{this, "FleetSizeText"};
    Engine::Field<Engine::SceneObject> RemoveButton{this, "RemoveButton"};
    Engine::Field<Engine::SceneObject> SelectButton{this, "SelectButton"};
    CaptainSkillTexts _skills{this};

    std::shared_ptr<Captain> _captain;
};
