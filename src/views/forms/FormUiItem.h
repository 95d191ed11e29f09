#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class LanguageSwitcher;

/// A row of a table, for others to fill.
class FormUiItem : public Engine::Component {
public:
    Engine::FieldList<LanguageSwitcher> collumnTexts{this, "collumnTexts"};
};
