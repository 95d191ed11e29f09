#pragma once

#include "render/environment/PlacedTemplate.h"

/// The parts of a building's model that are made after it; a settings asset.
class BuildingObjectSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    using TemplateField = Engine::Field<std::shared_ptr<Engine::Template>>;

    // What the tools made it from.
    TemplateField sourceFBX{this, "sourceFBX"};
    TemplateField sourceTemplate{this, "sourceTemplate"};

    TemplateField mainBuildingTemplate{this, "mainBuildingTemplate"};
    Engine::FieldList<PlacedTemplate> SubBuildings{this, "SubBuildings"};  ///< they stand where their templates do
    Engine::FieldList<PlacedTemplate> Tree{this, "Tree"};
    Engine::FieldList<PlacedTemplate> Other{this, "Other"};
};
