/*
 * Hooks templates into the asset system: files ending in .template or .prefab are parsed, and a
 * second registered function builds a template from its path alone. Both hand over to the
 * Templates service. The path route takes its component lists from a config file that is read on
 * first use and then kept.
 */
#include <nlohmann/json.hpp>

#include "engine/assets/AssetNames.h"
#include "engine/assets/AssetReaders.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Template.h"

namespace Engine {

namespace {

std::shared_ptr<Asset> ReadTemplate(const AssetFile& file) {
    return Service<Templates>().Read(file.content, std::string(file.path));
}

std::shared_ptr<Asset> MakeTemplate(std::string_view path) {
    return Service<Templates>().DeclareByPath(path);
}

[[maybe_unused]] const bool readsTemplates = AssetReaders::Add<Template>({".template", ".prefab"}, &ReadTemplate) &&
                                             AssetReaders::AddStandIn<Template>(&MakeTemplate);

/// The pattern may hold one *, which stands for any text.
bool Fits(std::string_view pattern, std::string_view path) {
    // The * may also stand for no text. The length check keeps both halves from claiming the same
    // letters: "ab*ba" needs at least four, so "aba" is refused although it starts and ends right.
    const std::size_t star = pattern.find('*');
    if (star == std::string_view::npos) return pattern == path;
    return path.size() + 1 >= pattern.size() && path.starts_with(pattern.substr(0, star)) &&
           path.ends_with(pattern.substr(star + 1));
}

}  // namespace

const std::vector<Templates::Pattern>& Templates::Patterns() {
    if (_patterns) return *_patterns;
    // Set before the load, so that a missing file leaves an empty list and later calls do not try
    // again.
    _patterns.emplace();
    const auto file = _runtime.Service<Assets>().LoadNow<TextAsset>("Config/Templates.json");
    if (!file) return *_patterns;
    _runtime.Guard("Config/Templates.json", [&] {
        // Ordered, because DeclareByPath takes the first pattern that fits, so the order in the
        // file decides.
        const auto patterns = nlohmann::ordered_json::parse(file->bytes);
        for (const auto& [path, components] : patterns.items())
            _patterns->push_back({path, components.get<std::vector<std::string>>()});
    });
    return *_patterns;
}

std::shared_ptr<Template> Templates::DeclareByPath(std::string_view path) {
    const std::string name(WithoutExtension(FileNameOf(path)));
    for (const Pattern& pattern : Patterns()) {
        if (!Fits(pattern.path, path)) continue;
        std::vector<const ComponentClass*> classes;
        for (const std::string& component : pattern.components) {
            classes.push_back(component == "*" ? ComponentClass::FindInAnyCase(name) : ComponentClass::Find(component));
            // One unknown class ends the search; later patterns are not tried.
            if (!classes.back()) return nullptr;
        }
        return Declare(name, classes);
    }
    return nullptr;
}

}  // namespace Engine
