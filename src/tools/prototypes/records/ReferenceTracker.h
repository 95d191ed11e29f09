/*
 * Plain storage for filters and for results, without any code that fills or reads them. The
 * results are kept in two shapes: nested groups, which go from a class to its groups and on to
 * trackers, and flat lists of the same trackers. Each tracker describes one asset and carries the
 * links that lead to it, and each link carries the properties in which the reference stands.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

/// What a check of the references between assets has found, as authors store it.
class ReferenceTracker : public Engine::Asset, public Engine::FieldOwner {
public:
    /// The kinds of assets to check.
    struct TypeFilter : Engine::Record {
        Engine::Field<bool> sceneFile{this, "sceneFile", true};
        Engine::Field<bool> templateFile{this, "templateFile", true};
        Engine::Field<bool> assets{this, "assets", true};
        Engine::Field<bool> fbx{this, "fbx", true};
        Engine::Field<bool> texture{this, "texture", true};
        Engine::Field<bool> material{this, "material", true};
        Engine::Field<bool> shader{this, "shader", true};
        // Unlike most of the kinds here, this one, script and others are not switched on by an
        // explicit default.
        Engine::Field<bool> text{this, "text"};
        Engine::Field<bool> font{this, "font", true};
        Engine::Field<bool> script{this, "script"};
        Engine::Field<bool> others{this, "others"};
    };
    // One place inside a referring asset; a ReferenceLink can hold several, as one asset may refer
    // to the same target more than once.
    struct PropertyLink : Engine::Record {
        Engine::Field<std::string> linkPathName{this, "linkPathName"};
        Engine::Field<std::string> propertyPath{this, "propertyPath"};
    };
    /// An asset that refers to the tracked one, and where.
    struct ReferenceLink : Engine::Record {
        Engine::Field<std::string> assetName{this, "assetName"};
        Engine::Field<Engine::Value> asset{this, "asset"};
        Engine::FieldList<PropertyLink> properties{this, "properties"};
    };
    // Describes the tracked asset by name, path, type and GUID besides the reference itself, so an
    // entry can still be read as text when AssetRef holds nothing.
    struct AssetTracker : Engine::Record {
        Engine::Field<std::string> AssetName{this, "AssetName"};
        Engine::Field<std::string> AssetPath{this, "AssetPath"};
        Engine::Field<std::string> GroupName{this, "GroupName"};
        Engine::Field<Engine::Value> AssetRef{this, "AssetRef"};
        Engine::Field<std::string> AssetType{this, "AssetType"};
        Engine::Field<std::string> GUID{this, "GUID"};
        // Inside this record the name means the list and hides the enclosing class.
        Engine::FieldList<ReferenceLink> ReferenceTracker{this, "ReferenceTracker"};
    };
    // Adds no fields, but is a type of its own, and the groups and lists below take this one.
    struct TemplateTracker : AssetTracker {};
    struct TemplateGroupContainer : Engine::Record {
        Engine::Field<std::string> GroupName{this, "GroupName"};
        Engine::FieldList<TemplateTracker> Content{this, "Content"};
    };
    // Groups and Content have the same element type, so code that walks the trackers of a class
    // has to look at both lists.
    struct TemplateClassContainer : Engine::Record {
        Engine::Field<std::string> ClassName{this, "ClassName"};
        Engine::FieldList<TemplateGroupContainer> Groups{this, "Groups"};
        Engine::FieldList<TemplateGroupContainer> Content{this, "Content"};
    };
    // Holds bare strings instead of trackers, so there is no room for links; unreferencedList uses
    // it.
    struct AssetGroupContainer : Engine::Record {
        Engine::Field<std::string> GroupName{this, "GroupName"};
        Engine::FieldList<std::string> Content{this, "Content"};
    };

    Engine::FieldList<std::string> pathFilter{this, "pathFilter"};
    Engine::Field<TypeFilter> typeFilter{this, "typeFilter"};
    Engine::FieldList<Engine::Value> sceneAssets{this, "sceneAssets"};
    Engine::FieldList<std::string> scriptFilter{this, "scriptFilter"};
    Engine::Field<bool> keepUnreferenceList{this, "keepUnreferenceList", true};
    // The three groups and the three flat lists below go by the same kinds: shared, template and
    // script.
    Engine::FieldList<TemplateClassContainer> sharedTrackerGroup{this, "sharedTrackerGroup"};
    Engine::FieldList<TemplateClassContainer> templateTrackerGroup{this, "templateTrackerGroup"};
    Engine::FieldList<TemplateClassContainer> scriptTrackerGroup{this, "scriptTrackerGroup"};
    Engine::FieldList<TemplateTracker> sharedTrackerList{this, "sharedTrackerList"};
    Engine::FieldList<TemplateTracker> templateTrackerList{this, "templateTrackerList"};
    Engine::FieldList<TemplateTracker> scriptTrackerList{this, "scriptTrackerList"};
    Engine::FieldList<AssetGroupContainer> unreferencedList{this, "unreferencedList"};
};
