#pragma once

#include <functional>
#include <string_view>
#include <utility>

#include "battle/field/BattleEventSystem.h"
#include "battle/units/base/BaseUnit.h"

namespace GameLogic {

/// A unit asks for its view, at once and on the battle's bus. Whoever answers may keep the request for a later frame,
/// and passes over a Target that is destroyed by then. The unit fights the same with a view, with a late one and with
/// none.
class ClientUnitCreateEvent final : public BattleEvent::EventBase<ClientUnitCreateEvent> {
public:
    ClientUnitCreateEvent(std::string_view path, int settingId, BaseUnit* unit, std::string_view parentPath = {})
        : TemplatePath(path), SettingId(settingId), Target(unit), ParentPath(parentPath) {}
    ClientUnitCreateEvent(BaseUnit* unit, std::function<void(BaseUnit&)> action)
        : Target(unit), SepecialAction(std::move(action)) {}

    std::string_view TemplatePath;  ///< in its table row
    int SettingId = 0;              ///< for the log
    Handle<BaseUnit> Target;
    std::string_view ParentPath;  ///< of a template that carries the view, with the other below it; may be empty
    /// If there is one, the unit builds its view itself: call it with Target and instantiate nothing.
    std::function<void(BaseUnit&)> SepecialAction;
};

}  // namespace GameLogic
