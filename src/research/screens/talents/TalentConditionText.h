#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class LanguageSwitcher;
namespace TableManager {
class TalentSetting;
}

/// What a talent requires, or once that is met, what it gives.
class TalentConditionText : public Engine::Component {
public:
    void Init(const TableManager::TalentSetting& talent);

private:
    /// What its levels give now, and what the next one will.
    static std::string EffectString(int talentId);
    /// A line for each talent that it requires.
    static std::string LimitString(int talentId);

    Engine::Field<LanguageSwitcher> ConditionLimitText{this, "ConditionLimitText"};  ///< the heading
    Engine::Field<LanguageSwitcher> ConditionText{this, "ConditionText"};
};
