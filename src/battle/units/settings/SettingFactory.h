#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/units/base/ISettingFactory.h"
#include "core/types/OrderedMap.h"
#include "engine/loop/Routine.h"

// Each kind of unit has one class of setting. What the client's factory makes is marked IsClient and has what the views
// need besides; the simulation reads the same values from both. Whatever the tables lack for a unit ends in a
// SettingError.
namespace GameLogic {

class ServerSettingFactory final : public ISettingFactory {
public:
    Handle<IUnitSetting> CreateSetting(IUnitInfo& info) override;
};

/// It also remembers the templates of all views that its settings name, to load them before the battle.
class ClientSettingFactory final : public ISettingFactory {
public:
    Handle<IUnitSetting> CreateSetting(IUnitInfo& info) override;

    /// Each path once, in the order in which they were met.
    std::vector<std::string> PreloadTemplatesList() const;
    /// Adds the templates that any battle may need, asks for all in its first step, and ends when each has come or has
    /// failed. The factory outlives the routine.
    Engine::Routine PreloadTemplates();
    /// How many of them the latest routine has seen.
    int LoadedCount() const { return *_loadedCount; }

private:
    void FetchPreloadTemplates(std::string_view path);

    Core::OrderedSet<std::string> _preloadTemplates;
    std::shared_ptr<int> _loadedCount = std::make_shared<int>();  ///< loads may end after the factory
};

}  // namespace GameLogic
