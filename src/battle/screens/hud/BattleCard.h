#pragma once

#include <string>

#include "tutorial/hooks/ICursorLocator.h"
#include "tutorial/hooks/IPlugin.h"
#include "ui/toggles/Latch.h"

/// Base of the cards from which the player chooses what his next touch of the sea does. The tutorial can point at them.
class BattleCard : public Latch, public Utility::Newbie::IPlugin, public ICursorLocator {
public:
    bool IsRunnable() const override { return IsEnabled(); }
    const std::string& pluginName() const override { return _pluginName; }
    Engine::Transform& transform() const override { return GetTransform(); }
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;
    eCursorDirection CursorDir() const override { return eCursorDirection::TopRight; }
    eCursorHintDirection CursorHintDir() const override { return eCursorHintDirection::Right; }
    std::string Hint() const override { return {}; }

protected:
    /// Makes the card known to the tutorial under this name, in place of the one before; no name takes it away.
    void SetPluginName(std::string name);

private:
    std::string _pluginName;
};
