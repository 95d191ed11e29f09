#pragma once

#include "battle/units/base/IUnitFactory.h"

// A factory chooses the class by the type of the info, places the unit in its battle, initialises it and starts its
// mind. The setting comes from the setting factory of the same side; one of the wrong class ends in
// std::invalid_argument.
namespace GameLogic {

/// Units that nobody sees.
class ServerUnitFactory final : public IUnitFactory {
public:
    explicit ServerUnitFactory(IBattleModule& battleModule) : _battleModule(battleModule) {}

    using IUnitFactory::CreateUnit;
    IUnit* CreateUnit(std::string_view name, Handle<IUnitInfo> info, Handle<IUnitSetting> setting) override;

private:
    IBattleModule& _battleModule;
};

/// The same units, each of which asks for its view before it is initialised; see ClientUnitCreateEvent.
class ClientUnitFactory final : public IUnitFactory {
public:
    explicit ClientUnitFactory(IBattleModule& battleModule) : _battleModule(battleModule) {}

    using IUnitFactory::CreateUnit;
    IUnit* CreateUnit(std::string_view name, Handle<IUnitInfo> info, Handle<IUnitSetting> setting) override;

private:
    IBattleModule& _battleModule;
};

}  // namespace GameLogic
