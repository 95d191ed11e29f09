#pragma once

#include <string_view>

#include "battle/units/records/BaseSetting.h"
#include "battle/units/records/BaseUnitInfo.h"

namespace GameLogic {

/// Makes the units of a battle, with or without views.
class IUnitFactory {
public:
    virtual ~IUnitFactory() = default;

    /// The initialised unit, which its module holds until it is destroyed; null for a type without a class.
    virtual IUnit* CreateUnit(std::string_view name, Handle<IUnitInfo> info, Handle<IUnitSetting> setting) = 0;
    IUnit* CreateUnit(Handle<IUnitInfo> info, Handle<IUnitSetting> setting) {
        return CreateUnit({}, std::move(info), std::move(setting));
    }
};

}  // namespace GameLogic
