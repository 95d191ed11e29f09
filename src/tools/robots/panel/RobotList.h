#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/ui/Button.h"
#include "tools/robots/core/RobotBaseComponent.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"

class ListScrollRect;
class RobotTestRoot;
class RobotUnit;

namespace Engine {
class InputField;
}

/// The row of one robot, brought up to date once a second. A click lets the robot log in again.
class RobotView : public Engine::Component, public IUpdateInterface {
public:
    Engine::Ref<RobotUnit> unit;

    void Refresh();
    void OnClick();

    void OnStart() override { RobotBaseComponent::RegisterUpdate(*this); }
    void OnDestroyed() override { RobotBaseComponent::UnRegisterUpdate(*this); }
    void OnUpdate(float dt) override;

private:
    void ShowState(const std::string& onlineText);
    std::string SecondsOnline() const;

    StringInvokeEvent account{this, "account"};
    StringInvokeEvent state{this, "state"};
    StringInvokeEvent loginTime{this, "loginTime"};
    StringInvokeEvent online{this, "online"};
    StringInvokeEvent lastError{this, "lastError"};
    StringInvokeEvent disconnectReason{this, "disconnectReason"};
    BoolInvokeEvent isConnectedInvoke{this, "isConnectedInvoke"};
    BoolInvokeEvent notConnectedInvoke{this, "notConnectedInvoke"};
    BoolInvokeEvent isConnectingInvoke{this, "isConnectingInvoke"};
    Engine::Field<Engine::Button> button{this, "button", &RobotView::OnClick};
    float _timer = 0;
};

/// Lists all robots, or those whose state or account held the filter's text when it was applied.
class RobotList : public Engine::Component {
public:
    /// How many robots are listed.
    int Count() const { return _rows.Count(); }

    void OnFilterClick();
    void OnFilterClear();
    void RebuildContent();
    /// Keeps the place to which it is scrolled.
    void RefreshContent();

private:
    void AddRobots();

    Engine::Field<RobotTestRoot> root{this, "root"};
    Engine::Field<RobotView> _template{this, "template"};
    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<Engine::InputField> filterText{this, "filterText"};
    Engine::Field<Engine::Button> filterButton{this, "filterButton", &RobotList::OnFilterClick};
    Engine::Field<Engine::Button> clearButton{this, "clearButton", &RobotList::OnFilterClear};
    RecordRows _rows{listScrollRect};
    std::vector<Engine::Ref<RobotUnit>> _filterUnits;
    bool _needFilter = false;
};
