#pragma once

#include "ui/toggles/Latch.h"

class LanguageSwitcher;
namespace TableManager {
class GuildTechGroupSetting;
}

/// The tab of a group of researches.
class GuildTechToggle : public Latch {
public:
    void OnCreated() override;

    int GroupId() const { return _groupId; }
    /// Null for an unknown group.
    const TableManager::GuildTechGroupSetting* Setting() const { return _setting; }

private:
    Engine::Field<int> _groupId{this, "_groupId"};
    Engine::Field<LanguageSwitcher> _caption{this, "_caption"};

    const TableManager::GuildTechGroupSetting* _setting = nullptr;
};
