#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"

namespace Engine {

/// A tree of objects to make copies of. Its prototype can be read and changed like any tree, but none of its hooks run.
class Template : public Asset {
public:
    explicit Template(SceneObject& prototype) : _prototype(prototype) {}
    ~Template() override;

    SceneObject& Prototype() const { return *_prototype; }
    /// A copy that lives.
    SceneObject& Instantiate(SceneObject* parent = nullptr) const { return Prototype().Clone(parent); }

private:
    Ref<SceneObject> _prototype;
};

/// A template or asset file has a fault; the text names the file and the place.
class TemplateError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Makes what the fields of all components in the tree still lack; see FieldBase::Supply.
void SupplyTree(SceneObject& object);

/// Makes templates from files and from the declarations of their components alone.
///
/// Windows are written in the lines of the kit (engine/kit, docs/windows.md). Other files hold a JSON tree:
///
///     {"name": "Dock", "active": true, "tag": "", "layer": 0,
///      "components": {"RectTransform": {"sizeDelta": [300, 200]},
///                     "DockView": {"enabled": true, "title": "@Header/Title", "onClose": [...]}},
///      "children": [{"name": "Header", ...}]}
///
/// An object may begin as a copy of another template, which the other entries change:
///
///     {"from": "UISceneTemplates/Dock", "name": "DryDock", "components": {"DockView": {"isDry": true}}}
///
/// A text that begins with @ refers to an object by its path below the root ("@" is the root itself), followed by
/// :Class where a certain component is meant; "@@" begins a plain text with an @. A second component of one class is
/// called "Class#2". Fields that the file does not mention are bound to objects with the field's name, and what is
/// still missing is made from the declarations; a field that is to stay empty is set to null. A sprite, sound or other
/// asset is named by its path, or written out where it has declared fields of its own.
///
/// A template that has no file is made from declarations alone: "Config/Templates.json" says for patterns of paths
/// which components a template carries, a * among them being the class that bears the template's name, in any case of
/// letters. So every window opens without artwork.
class Templates {
public:
    explicit Templates(Runtime& runtime);

    /// Throws TemplateError.
    std::shared_ptr<Template> Read(std::string_view text, const std::string& source);
    /// An object with these components and everything that they declare.
    std::shared_ptr<Template> Declare(const std::string& name, std::span<const ComponentClass* const> classes);
    /// What a template of this path carries by the patterns; null when none fits or there is no class of its name.
    std::shared_ptr<Template> DeclareByPath(std::string_view path);

private:
    struct Pattern {
        std::string path;
        std::vector<std::string> components;
    };

    std::shared_ptr<Template> ReadLines(std::string_view lines, const std::string& source);
    std::shared_ptr<Template> ReadJson(std::string_view json, const std::string& source);
    SceneObject& Shelf();
    const std::vector<Pattern>& Patterns();

    Runtime& _runtime;
    std::optional<std::vector<Pattern>> _patterns;
    Ref<SceneObject> _shelf;  ///< inactive, so that nothing below it comes to life
};

}  // namespace Engine
