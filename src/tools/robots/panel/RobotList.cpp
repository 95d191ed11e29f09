#include "tools/robots/panel/RobotList.h"

#include "core/types/Format.h"
#include "engine/assets/AssetNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/InputField.h"
#include "protocol/messages/ErrorCodes.h"
#include "tools/robots/core/RobotUnit.h"
#include "tools/robots/panel/RobotTestRoot.h"

ENGINE_COMPONENT(RobotView);
ENGINE_COMPONENT(RobotList);

namespace {

template <class Enum>
std::string NameOrNothing(std::optional<Enum> value) {
    return value ? Core::EnumText(*value) : std::string();
}

}  // namespace

void RobotView::Refresh() {
    if (!unit) return;
    account.Raise(unit->account);
    loginTime.Raise(unit->loginTime().ToLocalTime().ToString("HH:mm"));
    ShowState(unit->connected() ? SecondsOnline() : "NotLogin");
}

void RobotView::OnUpdate(float dt) {
    _timer += dt;
    if (_timer < 1) return;
    _timer = 0;
    if (unit)
        ShowState(Core::Format("{0}:{1}", unit->keepAliveSequence(), unit->connected() ? SecondsOnline() : "Not Yet"));
}

void RobotView::ShowState(const std::string& onlineText) {
    state.Raise(unit->nowStateName());
    online.Raise(onlineText);
    lastError.Raise(NameOrNothing(unit->lastErrorCode()));
    disconnectReason.Raise(NameOrNothing(unit->disconnectReason()));
    isConnectedInvoke.Raise(unit->connected());
    notConnectedInvoke.Raise(!unit->connected());
    isConnectingInvoke.Raise(unit->connecting());
}

std::string RobotView::SecondsOnline() const {
    return Core::Format("{0:F1}", (Core::DateTime::UtcNow() - unit->loginTime()).TotalSeconds());
}

void RobotView::OnClick() {
    if (unit) unit->TryReLogin();
}

void RobotList::AddRobots() {
    std::erase_if(_filterUnits, [](const auto& robot) { return !robot; });
    std::vector<Engine::Ref<RobotUnit>> all;
    if (!_needFilter)
        for (const auto& robot : root->targets()) all.emplace_back(robot.get());
    _rows.Add(*_template, _needFilter ? _filterUnits : all, [](RobotView& view, const Engine::Ref<RobotUnit>& robot) {
        view.unit = robot;
        view.Refresh();
    });
}

void RobotList::OnFilterClick() {
    const std::string wanted = Engine::LowerCase(filterText->GetText());
    const auto matches = [&](const std::string& text) { return Engine::LowerCase(text).find(wanted) != text.npos; };
    _filterUnits.clear();
    for (const auto& robot : root->targets())
        if (matches(robot->nowStateName()) || matches(robot->account)) _filterUnits.emplace_back(robot.get());
    _needFilter = true;
    RebuildContent();
}

void RobotList::OnFilterClear() {
    filterText->SetText("");
    _needFilter = false;
    _filterUnits.clear();
    RebuildContent();
}

void RobotList::RebuildContent() {
    AddRobots();
    _rows.Show();
}

void RobotList::RefreshContent() {
    AddRobots();
    _rows.Update();
}
