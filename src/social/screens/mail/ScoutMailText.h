#pragma once

#include "engine/template/Field.h"

class LanguageSwitcher;
class SpriteSwitcher;

/// A line of a scout report: a name and a value, which is a text key or the report's own words.
class ScoutMailText : public Engine::Component {
public:
    static constexpr int NoIcon = 0;
    /// For what the scouts did not make out.
    static constexpr const char* Unknown = "????";

    void InitText(const std::string& name, const std::string& value, int icon = NoIcon);
    void InitKey(const std::string& nameKey, const std::string& value, int icon = NoIcon);
    void InitValue(const std::string& value);

private:
    void Init(const std::string& value, int icon);

    Engine::Field<SpriteSwitcher> IconSwitch{this, "IconSwitch", Engine::Unset::StaysEmpty};  ///< with its parent
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<LanguageSwitcher> ValueText{this, "ValueText"};
};
