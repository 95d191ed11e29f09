#pragma once

#include "engine/template/Field.h"

class GoldenQuestView;

/// Several quests for gold side by side.
class GoldenQuestRow : public Engine::Component {
public:
    Engine::FieldList<GoldenQuestView> views{this, "views"};
};
