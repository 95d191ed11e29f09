/*
 * Reads model files into statements and models, and builds a template from a model when it is
 * asked for. The constructor parses all lines first and links the names in use and scatter lines
 * afterwards. Models hold pointers into the deque of statements, and statements point to models,
 * so neither may move once parsed. Find caches templates weakly, while a template that is held
 * keeps its file alive.
 */
#include "engine/models/ModelFile.h"

#include "engine/assets/AssetNames.h"
#include "engine/assets/AssetReaders.h"
#include "engine/loop/Runtime.h"
#include "engine/models/ModelObjects.h"
#include "engine/template/Template.h"
#include "engine/view/MeshRenderer.h"

namespace Engine::Models {

namespace {

/// Keeps a file as long as one of its templates is held, so that all who ask for that share it.
struct HeldTemplate {
    std::shared_ptr<ModelFile> file;
    std::shared_ptr<Template> made;
};

std::shared_ptr<Asset> ReadModels(const AssetFile& file) {
    // The file has to be owned by a shared pointer, because Find calls shared_from_this.
    return std::make_shared<ModelFile>(file);
}

std::shared_ptr<Asset> ReadMainModel(const AssetFile& file) {
    // Goes through the loader for collections instead of parsing here, then picks a model by the
    // file's name.
    const auto models = std::static_pointer_cast<ModelFile>(file.Load<AssetCollection>(file.path));
    if (models->Models().empty()) throw TemplateError("there is no model in it");
    const auto named = models->Find(WithoutExtension(FileNameOf(file.path)));
    return named ? named : models->Find(models->Models().back().name);
}

/// The shape of the same model, without its pieces.
std::shared_ptr<Asset> ReadMainMesh(const AssetFile& file) {
    const auto model = std::static_pointer_cast<Template>(ReadMainModel(file));
    const auto* const renderer = model->Prototype().GetInChildren<MeshRenderer>(Inactive::Include);
    return renderer ? renderer->mesh.Get() : nullptr;
}

// Initialising this constant registers the readers. They are chained, so a later one is added only
// if the one before returned true.
[[maybe_unused]] const bool readsModels = AssetReaders::Add<AssetCollection>({".model"}, &ReadModels) &&
                                          AssetReaders::Add<Template>({".model"}, &ReadMainModel) &&
                                          AssetReaders::Add<Mesh>({".model"}, &ReadMainMesh);

}  // namespace

ModelFile::ModelFile(const AssetFile& file) : _palette(file.Load<Palette>(Palette::Path)) {
    if (!_palette) throw TemplateError("there is no " + std::string(Palette::Path));
    for (const Kit::Line& line : Kit::ReadLines(file.content, std::string(file.path))) {
        if (!line.children.empty()) line.children[0].source.Fail("the lines of a model are not indented");
        if (line.head == "import")
            Import(line, file);
        else if (line.head == "model")
            BeginModel(line);
        else
            AddStatement(line);
    }
    // Linking waits until all lines are read, so a line can use a model that stands further down
    // or in an import. The origins after "from" are resolved at once and must come earlier.
    for (Statement& statement : _statements)
        if (statement.kind == Statement::Kind::Use || statement.kind == Statement::Kind::Scatter)
            statement.used = &Resolve(statement.name, statement.source);
}

void ModelFile::Import(const Kit::Line& line, const AssetFile& file) {
    for (const Kit::Word& path : line.words) {
        // The cast also gives null for a collection that is not a file of models.
        const auto other = std::dynamic_pointer_cast<ModelFile>(file.Load<AssetCollection>(path.value));
        if (!other) line.source.Fail("there is no file of models \"" + path.value + "\"");
        _imports.push_back(other);
    }
}

void ModelFile::BeginModel(const Kit::Line& line) {
    const std::vector<Kit::Word>& words = line.words;
    // Accepts "model A" and "model A from B C"; "model A from" has two words and fails.
    if (words.size() != 1 && (words.size() < 3 || words[1].value != "from"))
        line.source.Fail("\"model\" takes a name, which \"from\" and other models may follow");
    // Looks at this file alone, so a model may bear the name of an imported one and then takes
    // precedence over it.
    if (Own(words[0].value)) line.source.Fail("\"" + words[0].value + "\" is there already");
    Model model{words[0].value, {}};
    for (std::size_t i = 2; i < words.size(); ++i) {
        // The pointers are copied, not the statements, so a line shared by two origins is
        // recognised by its address. Lines are added to the newest model only, so an origin is
        // complete by now.
        const Model& origin = Resolve(words[i].value, line.source);
        // What two origins have in common is there once.
        for (const Statement* statement : origin.statements)
            if (!std::ranges::count(model.statements, statement)) model.statements.push_back(statement);
    }
    // Added last: while its origins are resolved, the model cannot find itself.
    _models.push_back(std::move(model));
}

void ModelFile::AddStatement(const Kit::Line& line) {
    if (_models.empty()) line.source.Fail("a line \"model\" with a name comes first");
    // A deque that grows at its end leaves its elements in place, which the stored pointers depend
    // on.
    _models.back().statements.push_back(&_statements.emplace_back(line, *_palette));
}

const Model* ModelFile::Own(std::string_view model) const {
    const auto found = std::ranges::find(_models, model, &Model::name);
    return found == _models.end() ? nullptr : &*found;
}

const Model& ModelFile::Resolve(const std::string& model, const Kit::Source& source) const {
    // This file comes first, then its imports in their order, and the first match wins. What the
    // imports import themselves is not searched.
    std::vector<const ModelFile*> files{this};
    for (const auto& other : _imports) files.push_back(other.get());
    for (const ModelFile* file : files)
        if (const Model* const found = file->Own(model)) return *found;
    std::vector<std::string> known;
    for (const ModelFile* file : files)
        for (const Model& other : file->_models) known.push_back(other.name);
    // Nothing is returned after this call, so it must not come back.
    source.FailUnknown("there is no model", model, known);
}

std::shared_ptr<Asset> ModelFile::Find(std::string_view member) {
    const Model* const model = Own(member);
    if (!model) return nullptr;
    // While someone holds the template, the same one is handed out again.
    if (auto living = _templates[model].lock()) return living;
    const auto held = std::make_shared<HeldTemplate>(shared_from_this(), Service<Templates>().Declare(model->name, {}));
    try {
        BuildObjects(*model, *_palette, held->made->Prototype());
    } catch (const std::runtime_error& error) {
        throw BrokenAsset(error.what());
    }
    // Points to the template but shares ownership of the holder, so the file with its statements
    // lives as long as the template does. The file's own reference is weak, which avoids a cycle.
    const std::shared_ptr<Template> shared(held, held->made.get());
    // Stored after the build has succeeded; after a failure the entry stays empty and the next
    // call builds anew.
    _templates[model] = shared;
    return shared;
}

}  // namespace Engine::Models
