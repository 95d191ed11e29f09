#pragma once

#include "core/types/OrderedMap.h"
#include "engine/render/Material.h"
#include "engine/template/Template.h"
#include "engine/view/Renderer.h"
#include "resources/templates/PostAction.h"

/// An imported model and the template that was exported from it.
struct FBXModelPair : Engine::Data, Engine::FieldOwner {
    Engine::Field<std::shared_ptr<Engine::Template>> FBXModel{this, "FBXModel"};
    Engine::Field<std::shared_ptr<Engine::Template>> ExportedTemplate{this, "ExportedTemplate"};
    Engine::Field<std::string> TemplateName{this, "TemplateName"};
    Engine::Field<std::vector<std::shared_ptr<PostAction>>> Actions{this, "Actions"};
};

/// A material of the imported models and the one that the game uses instead.
struct FBXMaterialPair : Engine::Data, Engine::FieldOwner {
    Engine::Field<std::shared_ptr<Engine::Material>> FBXModelMaterial{this, "FBXModelMaterial"};
    Engine::Field<std::shared_ptr<Engine::Material>> ReplacementMaterial{this, "ReplacementMaterial"};
};

/// A designers' tool that keeps track of imported models, their templates and their materials.
class TemplateModelCollector : public Engine::Asset, public Engine::FieldOwner {
public:
    template <class T>
    using List = std::vector<std::shared_ptr<T>>;

    Engine::Field<std::shared_ptr<Engine::Template>> BaseTemplate{this, "BaseTemplate"};
    Engine::Field<std::string> FBXAssetFolder{this, "FBXAssetFolder", "ArtSource/FBX/"};
    Engine::Field<std::string> ExportedAssetFolder{this, "ExportedAssetFolder", "ArtSource/Templates/"};
    Engine::Field<int> templateLayer{this, "templateLayer"};
    Engine::Field<Engine::ShadowCasting> shadowMode{this, "shadowMode"};
    Engine::Field<bool> receiveShadows{this, "receiveShadows"};
    Engine::Field<List<Engine::Template>> FBXModelTemplateSource{this, "FBXModelTemplateSource"};
    Engine::Field<List<Engine::Material>> FBXMaterialReplaceSource{this, "FBXMaterialReplaceSource"};
    Engine::Field<List<FBXModelPair>> FBXModelTemplateList{this, "FBXModelTemplateList"};
    Engine::Field<List<FBXMaterialPair>> FBXMaterialReplaceList{this, "FBXMaterialReplaceList"};

    // By model and by material.
    Core::OrderedMap<std::shared_ptr<Engine::Template>, std::shared_ptr<FBXModelPair>> ModelTemplateMap;
    Core::OrderedMap<std::shared_ptr<Engine::Material>, std::shared_ptr<FBXMaterialPair>> ModelMaterialMap;

    /// Gives the list one pair for each model; answers whether it was made anew.
    bool UpdateTemplateMap(bool rebuild);
    /// Gives each imported model its pair.
    void CollectTemplateList();
    void ClearTemplateMap();

    /// The same for the materials.
    bool UpdateMaterialMap();
    /// Lists the materials of all imported models and gives each its pair.
    void CollectReplacableMaterials();
    void ClearMaterialMap();
    void ClearMaterialReplacement();
};
