#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

class UITextHandler;

/// The button of one stored fleet. A locked one leads to the research that unlocks more of them.
class FleetTeamButtonUI : public Engine::Component {
public:
    /// Gets the fleet's id.
    Engine::Callback<void(int)> OnClickEvent;

    /// Not selected at first.
    void Init(int id, bool isLock);
    /// A locked button never shows that it is selected.
    void SetSelect(bool select);
    void OnClick();

    /// Asks the player whether he wants to see the research for stored fleets.
    static void OfferResearch();

private:
    Engine::Field<UITextHandler> TeamIDText{this, "TeamIDText"};
    Engine::Field<Engine::SceneObject> SelectObj{this, "SelectObj"};
    Engine::Field<Engine::SceneObject> LockObj{this, "LockObj"};

    int _teamID = 0;
    bool _isLock = false;
};
