#pragma once

#include <string>

#include "engine/template/Field.h"
#include "player/screens/abilities/AbilityDetail.h"
#include "ui/lists/RecordRows.h"

class LanguageSwitcher;

namespace Engine {
class Text;
}

/// One label with its value.
class PlayerAbilityDetailItemUI : public Engine::Component {
public:
    void Init(const std::string& key, const std::string& value);

private:
    Engine::Field<LanguageSwitcher> Title{this, "Title"};
    Engine::Field<Engine::Text> Value{this, "Value"};
};

/// A group of such rows, which the player folds and unfolds.
class PlayerAbilityDetailUI : public Engine::Component {
public:
    void Init(const AbilityDetail& detail);
    void ShowAbilityDetail(bool show);

private:
    Engine::Field<LanguageSwitcher> Title{this, "Title"};
    Engine::Field<Engine::SceneObject> ExpandObj{this, "ExpandObj"};  ///< shown while it is folded
    Engine::Field<Engine::SceneObject> ShrinkObj{this, "ShrinkObj"};
    Engine::Field<PlayerAbilityDetailItemUI> Item{this, "Item"};  ///< what the rows are copied from

    AbilityDetail _abilityDetail{"", false};
    RecordRows _rows;
};
