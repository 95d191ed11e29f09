/*
 * Builds a skirmish whose content folder is linked to the game's content, so that views load real
 * templates and their models and effects appear in the scene. A test launches a ship, which yields
 * its logic unit, then shows it through a template, which binds the unit to a view. The engine has
 * to be stepped before models and effects can be found.
 */
#pragma once

#include <filesystem>

#include "battle/scene/views/ViewedSkirmish.h"
#include "engine/template/Template.h"
#include "engine/view/Renderer.h"
#include "render/effects/EffectManager.h"
#include "render/effects/EffectRoot.h"
#include "services/time/TimeManager.h"
#include "ships/scene/models/AvatarResourceManager.h"

/// Shows the ships of a skirmish with the game's own templates, models and effects.
struct ShipViews : ViewedSkirmish {
    ShipViews() {
        // The path is made absolute because a relative link target would be looked up from the
        // folder of the link.
        const std::filesystem::path content = std::filesystem::absolute("content"), own = folder.path / "content";
        for (const char* const path :
             {"Kit", "Models", "Materials", "MaterialBaker.template", "Particles", "Assets/PublicAssets/Animations",
              "Assets/PublicAssets/Effects", "Assets/PublicAssets/Env", "Assets/PublicAssets/Models",
              "Assets/PublicAssets/Prefabs"}) {
            // A link can't be made in a folder that doesn't exist.
            std::filesystem::create_directories((own / path).parent_path());
            std::filesystem::create_symlink(content / path, own / path);
        }
        Utility::Time::TimeManager::Instance();
        Service<TimerSource>().isApplicationInitialized = true;
        AvatarResourceManager::Instance();
        Utility::Effect::EffectManager::Instance();
        StepEngine(5);
    }

    GameLogic::Handle<GameLogic::IUnit> Launch(int ship, GameLogic::CampType camp,
                                               const BattleField::Utility::Vector3& position = {}) {
        const auto info = Fleet(ship, camp, position);
        info->ShipLevel = 3;
        // Set before the unit is made, so ships start out visible; a test for hidden ones takes it
        // back before showing them.
        info->IsAppear = true;
        return Make(info);
    }
    /// The name is that of a file below Models.
    template <class View>
    static View& ShowAs(const std::string& name, GameLogic::IUnit& unit) {
        // The component is used unchecked: the template's root must carry a View.
        auto& view =
            *Engine::AssetAt<Engine::Template>("Assets/PublicAssets/Models/" + name)->Instantiate().Get<View>();
        Bind(unit, view);
        return view;
    }
    /// The same, with a view from the pool. Answers how many pieces its model has.
    template <class View>
    std::size_t ShowFromPool(const std::string& name, GameLogic::IUnit& unit) {
        using namespace Utility::Resource;
        const std::string path = "Assets/PublicAssets/Models/" + name;
        auto& loader = *LoadManager::Instance();
        // The loader can lend only what was preloaded under the same path.
        loader.AddPreloadedTemplate(path, Engine::AssetAt<Engine::Template>(path), KeepUntil::Unloaded);
        const Engine::SceneObject& object = *loader.InstantiateFromPreloadTemplate(path);
        Bind(unit, *object.Get<View>());
        StepEngine(10);
        return object.GetAllInChildren<Engine::Renderer>(Engine::Inactive::Include).size();
    }
    std::vector<std::string> Effects() {
        // An effect that is shown twice is listed twice, which lets tests notice doubles.
        std::vector<std::string> names;
        for (const EffectRoot* const effect : GetScenes().FindAll<EffectRoot>())
            names.push_back(effect->GetObject().Name());
        return names;
    }
};
