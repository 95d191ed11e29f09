#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

/// A close-up: cutscenes that play one after another under one name.
class CutsceneQueueData : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<std::string> cutsceneName{this, "cutsceneName"};
    Engine::Field<std::vector<std::shared_ptr<Engine::Template>>> usedTemplates{this, "usedTemplates"};
};
