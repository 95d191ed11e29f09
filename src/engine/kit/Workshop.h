#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace Engine {
class Runtime;
class SceneObject;
}  // namespace Engine

namespace Engine::Kit {

/// Builds templates that are written in lines, with the theme "Kit/Theme.txt" and the parts in all files "Kit/*.parts"
/// of the built-in content. A service of the runtime, which Templates uses.
class Workshop {
public:
    explicit Workshop(Runtime& runtime);
    ~Workshop();

    /// Makes an empty object that does not act the template's outermost one. Throws TemplateError, also when the theme
    /// or a file of parts is broken.
    void Build(std::string_view text, const std::string& file, SceneObject& root);

private:
    struct Stock;

    const Stock& GetStock();

    Runtime& _runtime;
    std::unique_ptr<const Stock> _stock;
};

}  // namespace Engine::Kit
