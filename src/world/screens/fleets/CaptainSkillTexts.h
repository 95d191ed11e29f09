#pragma once

#include <memory>
#include <string>

#include "engine/template/Field.h"

class Captain;
class LanguageSwitcher;
class UITextHandler;
namespace TableManager {
class AbilitySetting;
}

/// The skills of a captain that serve his fleet: the fixed ones that his rank has unlocked, each in its own slot, then
/// the fifth in all further ones. A slot without such a skill is hidden.
class CaptainSkillTexts {
public:
    /// Writes an ability's value at the captain's quality.
    using ValueText = std::string (*)(const TableManager::AbilitySetting& ability, int quality);

    explicit CaptainSkillTexts(Engine::FieldOwner* owner)
        : AbilityTitleTexts(owner, "AbilityTitleTexts"), AbilityValueTexts(owner, "AbilityValueTexts") {}

    void Show(const Captain& captain, ValueText valueText);

private:
    Engine::FieldList<LanguageSwitcher> AbilityTitleTexts;
    Engine::FieldList<UITextHandler> AbilityValueTexts;
};
