/*
 * Puts units of the battle into the places of a cutscene and takes them out again. Create finds
 * the place through the virtual GetCutsceneTransform. It then either redirects the avatar view
 * found in the given object and remembers it in _avatarView, or puts a clone there and remembers
 * that in sceneObject. Dispose uses these two to send the view back or destroy the clone.
 * SubCutsceneUnit passes on the object of a child instead.
 */
#include "battle/scene/camera/BaseCutsceneUnit.h"

#include <utility>

#include "battle/scene/views/ships/ShipClient.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Collider.h"
#include "ships/scene/models/IAvatarView.h"

using CommonUtility::Debug;

BaseCutsceneUnit::BaseCutsceneUnit(Engine::SceneObject& cutscene, std::string targetName, GameLogic::IUnit& unit,
                                   GameLogic::CampType activeCamp)
    : cutsceneGo(cutscene), targetName(std::move(targetName)), unit(&unit), activeCamp(activeCamp) {}

Engine::Transform* BaseCutsceneUnit::GetCutsceneTransform() const {
    HOTFIX(GetCutsceneTransform);
    if (!cutsceneGo) return nullptr;
    const Engine::Transform& rig = cutsceneGo->GetTransform();
    if (auto* const place = rig.Find(targetName)) return place;
    // The name as it stands comes first, then the group of the other camp: for an attacker, "Ship"
    // is sought as "Ship" and then as "Defender/Ship".
    const bool isAttacker = unit->UnitInfo()->CampType == GameLogic::CampType::Attacker;
    return rig.Find((isAttacker ? "Defender/" : "Attacker/") + targetName);
}

bool BaseCutsceneUnit::Create(Engine::SceneObject& cloneTarget) {
    HOTFIX(Create, cloneTarget);
    Engine::Transform* const place = GetCutsceneTransform();
    if (!place) return false;
    if (auto* const lender = cloneTarget.GetInChildren<IAvatarView>()) {
        // Only one lender is remembered, so Dispose has to come between two calls of Create.
        _avatarView = lender;
        lender->RedirectToOtherTransform(place);
        place->GetObject().SetActive(true);
    } else {
        Debug::LogError(cloneTarget.Name() + " , Create Not IAvatarView");
        PlaceCopy(cloneTarget, *place);
    }
    return true;
}

/// The copy neither receives taps nor acts as a view.
void BaseCutsceneUnit::PlaceCopy(const Engine::SceneObject& cloneTarget, Engine::Transform& place) {
    HOTFIX(PlaceCopy, cloneTarget, place);
    sceneObject = cloneTarget.Clone();
    if (auto* const collider = sceneObject->Get<Engine::BoxCollider>()) collider->SetEnabled(false);
    if (auto* const view = sceneObject->Get<ShipClient>()) view->SetEnabled(false);
    sceneObject->SetLayerOfTree(place.GetObject().layer);
    Engine::Transform& transform = sceneObject->GetTransform();
    // The parent comes first, because the local rotation set below is relative to it.
    transform.SetParent(&place);
    transform.SetPosition(place.Position());
    transform.SetLocalRotation({});
}

void BaseCutsceneUnit::Dispose() {
    HOTFIX(Dispose);
    // Both members are emptied before use, so a second Dispose, or one after a failed Create, does
    // nothing.
    if (const auto lender = std::exchange(_avatarView, nullptr)) lender->ResetToOrigin();
    if (const auto copy = std::exchange(sceneObject, nullptr)) copy->Destroy();
}

// Children.

SubCutsceneUnit::SubCutsceneUnit(Engine::SceneObject& cutscene, std::string targetName, GameLogic::IUnit& unit,
                                 int childIdx, GameLogic::CampType activeCamp)
    : BaseCutsceneUnit(cutscene, std::move(targetName), unit, activeCamp), _childIdx(childIdx) {}

Engine::Transform* SubCutsceneUnit::GetCutsceneTransform() const {
    HOTFIX(GetCutsceneTransform);
    if (!cutsceneGo) return nullptr;
    // The first object of that name is taken, inactive ones included. The camp plays no part here.
    for (auto* const place : cutsceneGo->GetAllInChildren<Engine::Transform>(Engine::Inactive::Include))
        if (place->GetObject().Name() == targetName) return place;
    return nullptr;
}

bool SubCutsceneUnit::Create(Engine::SceneObject& cloneTarget) {
    HOTFIX(Create, cloneTarget);
    const auto& children = unit->Container();
    if (children.Count() == 0) return false;
    // With 2 children, index 1 shows the second, and index 2 falls back to the first.
    const GameLogic::IUnit& child = children[_childIdx < children.Count() ? _childIdx : 0];
    const auto* const view = dynamic_cast<const BaseVisibleUnit*>(child.VisibleUnit());
    // A child whose view is no BaseVisibleUnit gives false before anything in the cutscene is
    // touched.
    return view && BaseCutsceneUnit::Create(view->GetObject());
}
