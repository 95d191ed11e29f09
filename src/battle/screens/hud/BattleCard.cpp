/*
 * Registers a card with the tutorial's plugins under a changeable name; its own step of the
 * tutorial ends at once.
 */
#include "battle/screens/hud/BattleCard.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tutorial/hooks/PluginManager.h"

ENGINE_COMPONENT(BattleCard);

Engine::Routine BattleCard::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    co_return;
}

void BattleCard::SetPluginName(std::string name) {
    HOTFIX(SetPluginName, name);
    auto& plugins = GetRuntime().Service<Utility::Newbie::PluginManager>();
    // Comes first, while pluginName() still returns the old name.
    plugins.Unregister(*this);
    _pluginName = std::move(name);
    plugins.Register(*this);
}
