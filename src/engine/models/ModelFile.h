#pragma once

#include <deque>
#include <map>
#include <memory>

#include "engine/assets/AssetCollection.h"
#include "engine/models/Statement.h"

namespace Engine {
struct AssetFile;
class Template;
}  // namespace Engine

namespace Engine::Models {

/// The models of a ".model" file. Each loads as a template, by a path such as "Models/Plants.model#Pine". The path of
/// the file alone means the model that bears the file's name, or else the last one.
class ModelFile final : public AssetCollection, public std::enable_shared_from_this<ModelFile> {
public:
    /// Throws TemplateError, which tells file, line and reason.
    explicit ModelFile(const AssetFile& file);

    /// Without those that it imports.
    const std::deque<Model>& Models() const { return _models; }
    /// The model's template, which is built when nobody holds it.
    std::shared_ptr<Asset> Find(std::string_view member) override;

private:
    void Import(const Kit::Line& line, const AssetFile& file);
    void BeginModel(const Kit::Line& line);
    void AddStatement(const Kit::Line& line);
    const Model* Own(std::string_view model) const;
    /// Its own or an imported one; fails when there is none.
    const Model& Resolve(const std::string& model, const Kit::Source& source) const;

    std::shared_ptr<const Palette> _palette;
    std::vector<std::shared_ptr<const ModelFile>> _imports;
    std::deque<Statement> _statements;
    std::deque<Model> _models;
    std::map<const Model*, std::weak_ptr<Template>> _templates;
};

}  // namespace Engine::Models
