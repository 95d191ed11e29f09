#pragma once

#include <vector>

#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/UITextHandler.h"

namespace TableManager {
class SkillSetting;
}

/// The skills that a ship part brings into battle: the name of the first one, and a text for each.
class PartSkillView : public Engine::Component {
public:
    /// A refresh changed the height. Whoever lays out the entries clears it.
    bool IsHeightChanged = false;

    /// At least one skill.
    void RefreshView(const std::vector<const TableManager::SkillSetting*>& skills, const Engine::Color& color);

private:
    Engine::Field<LanguageSwitcher> _skillName{this, "_skillName"};
    /// They hang on the upper edge.
    Engine::FieldList<UITextHandler> _skillInfo{this, "_skillInfo"};
};
