#pragma once

#include <string>

#include "battle/units/base/BaseUnit.h"
#include "engine/object/SceneObject.h"

class IAvatarView;

/// A unit of the battle that appears in a cutscene.
class BaseCutsceneUnit {
public:
    /// The name is that of its place in the cutscene.
    BaseCutsceneUnit(Engine::SceneObject& cutscene, std::string targetName, GameLogic::IUnit& unit,
                     GameLogic::CampType activeCamp);
    virtual ~BaseCutsceneUnit() = default;
    BaseCutsceneUnit(const BaseCutsceneUnit&) = delete;
    BaseCutsceneUnit& operator=(const BaseCutsceneUnit&) = delete;

    /// Puts the model that the unit's view lends in the unit's place, or else a copy of the whole object. False, and
    /// nothing changes, when the cutscene has no place for it.
    virtual bool Create(Engine::SceneObject& cloneTarget);
    /// Undoes Create.
    void Dispose();

protected:
    /// Null when there is none. A place in the group of a camp is for the units of the other one.
    virtual Engine::Transform* GetCutsceneTransform() const;

    Engine::Ref<Engine::SceneObject> cutsceneGo;
    std::string targetName;
    GameLogic::Handle<GameLogic::IUnit> unit;
    GameLogic::CampType activeCamp;

private:
    void PlaceCopy(const Engine::SceneObject& cloneTarget, Engine::Transform& place);

    Engine::Ref<Engine::SceneObject> sceneObject;  ///< the copy
    Engine::Ref<IAvatarView> _avatarView;          ///< whose model is here
};

/// A child of a unit, such as a plane of a carrier.
class SubCutsceneUnit final : public BaseCutsceneUnit {
public:
    /// A unit with fewer children shows its first.
    SubCutsceneUnit(Engine::SceneObject& cutscene, std::string targetName, GameLogic::IUnit& unit, int childIdx,
                    GameLogic::CampType activeCamp);

    /// Shows the child's view, whatever it is given. False for a unit without children.
    bool Create(Engine::SceneObject& cloneTarget) override;

protected:
    /// Anywhere in the cutscene.
    Engine::Transform* GetCutsceneTransform() const override;

private:
    int _childIdx;
};
