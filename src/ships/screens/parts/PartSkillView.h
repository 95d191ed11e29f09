#pragma once

#include <vector>

#include "services/localisation/LanguageSwitcher.h"

namespace TableManager {
class SkillSetting;
}

/// The skills that a ship part brings into battle: the name of the first one, and a text for each.
class PartSkillView : public Engine::Component {
public:
    /// At least one skill.
    void RefreshView(const std::vector<const TableManager::SkillSetting*>& skills, const Engine::Color& color);

private:
    Engine::Field<LanguageSwitcher> _skillName{this, "_skillName"};
    Engine::FieldList<LanguageSwitcher> _skillInfo{this, "_skillInfo"};
};
