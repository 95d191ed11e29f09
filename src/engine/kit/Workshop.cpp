/*
 * Turns the text of a template into objects below a given root. Lines become one tree of elements,
 * with parts expanded, and the later passes all work on that tree: objects first, then classes,
 * dressing, fields and settings. The theme and the shared parts are read at the first Build and
 * kept for the ones after it.
 */
#include "engine/kit/Workshop.h"

#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/kit/Binding.h"
#include "engine/kit/Dressing.h"
#include "engine/kit/FieldWriter.h"
#include "engine/kit/Parts.h"
#include "engine/kit/Placing.h"
#include "engine/kit/Theme.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Template.h"

namespace Engine::Kit {

struct Workshop::Stock {
    Theme theme;
    Parts parts;
};

namespace {

/// A template is one object, before or after which it may have parts of its own.
Element ReadElements(std::string_view text, const std::string& file, const Parts& shared) {
    Parts parts(&shared);
    const Line* outermost = nullptr;
    // `outermost` points into this vector, so it has to live until Expand is through.
    const std::vector<Line> lines = ReadLines(text, file);
    for (const Line& line : lines)
        if (line.head == "part")
            parts.Add(line);
        else if (std::exchange(outermost, &line))
            line.source.Fail("a template is one object: indent this line");
    if (!outermost) throw TemplateError(file + ": there is no object in it");
    return parts.Expand(*outermost);
}

void MakeObjects(Element& element, SceneObject& object, const Theme& theme) {
    // The later passes get only the element, so it must know its object from here on.
    element.object = &object;
    if (element.Has("hidden")) object.SetActive(false);
    Place(element, theme);
    for (Element& child : element.children) {
        // Children point back at their parent, so the tree must stay where it is once this has
        // run.
        child.parent = &element;
        MakeObjects(child, SceneObject::Create({}, &object), theme);
    }
}

}  // namespace

Workshop::Workshop(Runtime& runtime) : _runtime(runtime) {}
Workshop::~Workshop() = default;

const Workshop::Stock& Workshop::GetStock() {
    if (_stock) return *_stock;
    Assets& assets = _runtime.Service<Assets>();
    const auto linesOf = [&assets](const std::string& path) {
        const auto file = assets.LoadNow<TextAsset>(path);
        if (!file) throw TemplateError("there is no file " + path);
        return ReadLines(file->Text(), path);
    };
    // Filled in a local first: when a broken file throws, `_stock` stays empty and the next Build
    // reads everything again.
    auto stock = std::make_unique<Stock>(Stock{Theme(linesOf("Kit/Theme.txt")), Parts()});
    for (const std::string& path : assets.Files())
        if (path.starts_with("Kit/") && path.ends_with(".parts"))
            for (const Line& line : linesOf(path)) stock->parts.Add(line);
    _stock = std::move(stock);
    return *_stock;
}

void Workshop::Build(std::string_view text, const std::string& file, SceneObject& root) {
    const Theme& theme = GetStock().theme;
    Element tree = ReadElements(text, file, GetStock().parts);
    MakeObjects(tree, root, theme);
    Binding binding(tree);
    binding.AttachClasses();
    // Each pass goes through the whole tree before the next one starts.
    tree.ForTree([&](const Element& element) { Dress(element, theme, binding); });
    binding.WriteFields();
    tree.ForTree([&](const Element& element) { FieldWriter(element, theme, binding).WriteSettings(); });
    binding.Finish();
}

}  // namespace Engine::Kit
