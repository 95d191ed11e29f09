#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class UITextHandler;
namespace Engine {
class Toggle;
}

/// One choice of how long the ships stay in the shelter.
class ShelterTimeToggle : public Engine::Component {
public:
    Engine::Field<int> ShelterTime{this, "ShelterTime"};  ///< in hours
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle"};
    Engine::Field<UITextHandler> Text{this, "Text"};
};

/// All of them. One is on at a time.
class ShelterTimeGroup : public Engine::Component {
public:
    static constexpr int BaseCount = 3600;  ///< seconds of an hour

    /// The chosen duration in seconds; an hour when there is no choice.
    int GetTime() const;

    void OnStart() override;

private:
    void OnValueChange(int index);

    Engine::FieldList<ShelterTimeToggle> TimeGroups{this, "TimeGroups"};
    Engine::Field<UITextHandler> EstimateTimeText{this, "EstimateTimeText"};

    int _currentIndex = 0;
};
