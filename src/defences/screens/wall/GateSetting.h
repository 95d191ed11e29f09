#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/object/Component.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

namespace Engine {
class Material;
class Template;
class Texture;
}  // namespace Engine

/// Builds the gate of a city from its parts along the x axis: doors in the middle, a pillar at each end of them, then
/// wall with pillars of its own to both sides. Whoever owns the scene opens, closes and destroys it.
class GateSetting : public Engine::Component {
public:
    /// Of the layer that hides objects.
    static constexpr std::string_view InvisiblelayerName = "Invisible";

    // These two build it anew.
    void ResetAllCreated();
    void CreateAllData();

    void OpenGate();
    void CloseGate();
    /// The doors stay as they are at the moment.
    void StopAnimation();
    // Each acts once until the gate is built anew.
    /// Destroying doors take the place of the others.
    void DestroyGate();
    void PlaySmoke();
    /// Gives doors and end pillars their broken look.
    void DisplayBroken();

    void OnStart() override;

private:
    using Part = Engine::Field<std::shared_ptr<Engine::Template>>;
    using Picture = Engine::Field<std::shared_ptr<Engine::Texture>>;
    struct Door {
        Engine::Ref<Engine::SceneObject> object, destroying;
    };

    static void ChangeAllChildLayer(const Engine::SceneObject& part, int layer);
    void ChangeMaterial(const Engine::SceneObject& part) const;
    Engine::SceneObject& AddNode(const char* name, Engine::SceneObject& parent, float x = 0) const;
    /// Null without a template.
    Engine::SceneObject* Place(const Part& part, Engine::SceneObject& parent, float x) const;
    Engine::SceneObject* PlaceInGateLook(const Part& part, Engine::SceneObject& parent, float x) const;
    void CopyMaterial();
    void AddDoor(float x);
    /// From x = `begin` on, towards +x or -x.
    void AddWalls(int count, float begin, int direction);
    void PlayOnDoors(std::string_view state);

    Part templateGate{this, "templateGate"};
    Part templateDestroyingGate{this, "templateDestroyingGate"};  ///< may be missing
    Engine::Field<float> gateDoorWidth{this, "gateDoorWidth", 2.2f};
    Part templatePillar{this, "templatePillar"};
    Engine::Field<float> pillarWidth{this, "pillarWidth", 1.64f};
    Part templateWall{this, "templateWall"};
    Engine::Field<float> wallWidth{this, "wallWidth", 1.92f};
    Part templateWallPilar{this, "templateWallPilar"};
    Engine::Field<float> wallPilarWidth{this, "wallPilarWidth", 0.52f};
    Engine::Field<int> gateCount{this, "gateCount"};            ///< doors
    Engine::Field<int> leftWallCount{this, "leftWallCount"};    ///< towards +x
    Engine::Field<int> rightWallCount{this, "rightWallCount"};  ///< towards -x
    Part templateSmokeParticle{this, "templateSmokeParticle"};  ///< may be missing
    Engine::Field<bool> dontRebuildAtStart{this, "dontRebuildAtStart"};
    Engine::Field<Engine::SceneObject> rootObject{this, "rootObject", Engine::Unset::StaysEmpty};
    // The broken look.
    Picture mainTex{this, "mainTex"};
    Picture specularMap{this, "specularMap"};
    Picture bumpMap{this, "bumpMap"};

    Engine::Ref<Engine::SceneObject> _gateObject, _cityWallObject;
    std::vector<Door> _allGate;
    std::shared_ptr<Engine::Material> _cachedMaterial;  ///< that of the doors, for this gate alone
    bool _isSmoking = false, _isDestroying = false;
};
