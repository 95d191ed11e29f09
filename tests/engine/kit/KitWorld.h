#pragma once

#include "engine/ObjectNamed.h"
#include "engine/template/Template.h"
#include "engine/ui/UiWorld.h"

namespace Engine::Kit {

/// A world with a small theme and no parts but those that a test writes.
struct KitWorld : UiWorld {
    static constexpr std::string_view SmallTheme = R"(
Color white #FFFFFF
Color red #FF0000
Color tint.normal white
Color tint.hover white
Color tint.pressed white
Color tint.disabled white
Gap none 0
Gap normal 10
Size small 40
Size wide 200
Size huge 2000
Skin card fill=white
Skin chosen fill=red
Style body fontSize=20
)";

    KitWorld() {
        Service<Folders>().content = folder.path / "content";
        Write("Kit/Theme.txt", SmallTheme);
    }

    /// Before the first template is read.
    void Write(const std::string& path, std::string_view text) { folder.Write("content/" + path, text); }

    /// A copy of the template on the canvas, laid out.
    SceneObject& Show(std::string_view lines) {
        shown = Service<Templates>().Read(lines, "Test")->Instantiate(&canvas);
        Step();
        return *shown;
    }

    /// The first object of this name in what was shown last.
    SceneObject& Named(std::string_view name) const { return ObjectNamed(*shown, name); }

    Ref<SceneObject> shown;
};

}  // namespace Engine::Kit
