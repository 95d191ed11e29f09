#pragma once

#include <string>

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "ui/windows/UIRootHandler.h"

class UITextHandler;
class WorksBureauData;
class WorksInfoViewer;
class WorksPolicyViewer;
enum class WorkingPolicy : std::int32_t;
namespace Engine {
class Button;
class RectTransform;
}  // namespace Engine

/// The window of the works bureau: the player compares the policies of his workers and chooses one. It opens with the
/// BuildingSpace of the bureau.
class WorksBureauUI : public Utility::UI::UIRootHandler {
public:
    /// Does nothing until the bureau is known.
    void SetCurrentPolicySelection(WorksPolicyViewer& card);
    /// Lists what the policy of this name speeds up.
    void ShowWorksInfoViewer(WorkingPolicy policy, const std::string& name);
    void HideWorksInfoViewer();
    /// Asks the server for the policy of the chosen card and leaves the windows.
    void OnConfirm();

    void OnShow() override;
    void OnHide() override;

private:
    /// Null until the bureau is known. Each change of it brings another.
    static const WorksBureauData* CurrentWorksBureauData();
    /// Null for a policy without a card.
    WorksPolicyViewer* GetPolicyView(WorkingPolicy policy) const;
    void UpdateWorkerState();
    void ForgetChoice();

    /// Hides it when there is no card.
    static void PlaceOn(const WorksPolicyViewer* card, Engine::RectTransform& thing);
    /// A light runs from the card along its stops to the confirm button.
    void ShowSelectWithTrailVFX(const WorksPolicyViewer& card);

    Engine::Field<UITextHandler> workerCountDetail{this, "workerCountDetail"};
    Engine::FieldList<WorksPolicyViewer> worksPolicyViewer{this, "worksPolicyViewer"};
    Engine::Field<Engine::RectTransform> selectPolicyObj{this, "selectPolicyObj"};  ///< marks the policy in force
    Engine::Field<Engine::RectTransform> selectVFX{this, "selectVFX"};              ///< around the chosen card
    Engine::Field<Engine::SceneObject> trailVFX{this, "trailVFX"};
    Engine::Field<Engine::RectTransform> ConfirmVFX{this, "ConfirmVFX"};
    Engine::Field<Engine::Button> confirmButton{this, "confirmButton", &WorksBureauUI::OnConfirm};
    Engine::Field<WorksInfoViewer> worksInfoViewer{this, "worksInfoViewer"};

    Engine::Ref<WorksPolicyViewer> currentPolicySelection;
    Engine::Tween _vfxSeqence;
};
