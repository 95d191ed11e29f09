/*
 * Lets the player compare the policies on their cards, choose one and confirm it. A card that is
 * switched on calls SetCurrentPolicySelection, which remembers it, frees the confirm button if its
 * policy is not the one in force, and sends a light from the card to the button. OnConfirm then
 * passes the choice to WorksBureauSystem. Two marks are kept apart: selectPolicyObj sits on the
 * policy in force and selectVFX on the card chosen last.
 */
#include "defences/screens/works/WorksBureauUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "core/types/Format.h"
#include "defences/screens/works/WorksInfoViewer.h"
#include "defences/screens/works/WorksPolicyViewer.h"
#include "defences/works/WorksBureauEvents.h"
#include "defences/works/WorksBureauSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/HomeBase.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(WorksBureauUI);

namespace {

/// The whole way of the light.
constexpr float TrailSeconds = 0.6f;

}  // namespace

void WorksBureauUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Keeps the window current while it is shown; OnHide drops the listener again.
    RegisterListener<EventWorkingPolicyChange>(&WorksBureauUI::UpdateWorkerState);
    HideWorksInfoViewer();
    // Goes before UpdateWorkerState, which reads the choice to set the confirm button.
    ForgetChoice();
    UpdateWorkerState();
    const WorksBureauData* const data = CurrentWorksBureauData();
    // Nothing is chosen yet, so the effect starts on the policy in force, or stays hidden without
    // a bureau.
    PlaceOn(data ? GetPolicyView(data->Policy()) : nullptr, *selectVFX);
    // Without a bureau the button can be pressed, but OnConfirm returns at once because no card is
    // chosen.
    confirmButton->SetInteractable(!data);
}

void WorksBureauUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    _vfxSeqence.Complete();
}

void WorksBureauUI::ForgetChoice() {
    HOTFIX(ForgetChoice);
    currentPolicySelection = nullptr;
    // Switching a card off only recolours it, so this does not come back as a new choice.
    for (const auto& card : worksPolicyViewer)
        if (auto* const group = card->toggle->Group()) group->TurnAllOff();
}

const WorksBureauData* WorksBureauUI::CurrentWorksBureauData() {
    HOTFIX_STATIC(WorksBureauUI, CurrentWorksBureauData);
    const auto* const works = GetSubsystem<WorksBureauSystem>();
    return works ? works->CurrentWorksBureauData() : nullptr;
}

WorksPolicyViewer* WorksBureauUI::GetPolicyView(WorkingPolicy policy) const {
    HOTFIX(GetPolicyView, policy);
    for (const auto& card : worksPolicyViewer)
        if (card->Policy == policy) return card;
    return nullptr;
}

void WorksBureauUI::UpdateWorkerState() {
    HOTFIX(UpdateWorkerState);
    const WorksBureauData* const data = CurrentWorksBureauData();
    if (!data) return;
    PlaceOn(GetPolicyView(data->Policy()), *selectPolicyObj);
    // A negative count is shown as 0.
    workerCountDetail->SetText(Core::Format("{0:#,0}", std::max(data->WorkerCount(), 0)));
    // The number of the policy is the index into the bonuses, so the Policy set on each card has
    // to lie within that array.
    for (const auto& card : worksPolicyViewer)
        card->RefreshPolicyMessage(data->PolicyWorkBonus[std::size_t(card->Policy.Get())]);
    // Runs again after a policy change: if the chosen card has become the policy in force, there
    // is nothing left to confirm and the button locks.
    confirmButton->SetInteractable(currentPolicySelection && currentPolicySelection->Policy != data->Policy());
}

void WorksBureauUI::SetCurrentPolicySelection(WorksPolicyViewer& card) {
    HOTFIX(SetCurrentPolicySelection, card);
    const WorksBureauData* const data = CurrentWorksBureauData();
    if (!data) return ForgetChoice();  // or the card could not be chosen once it counts
    // The same card again must not restart the light.
    if (currentPolicySelection == &card) return;
    currentPolicySelection = &card;
    confirmButton->SetInteractable(card.Policy != data->Policy());
    ShowSelectWithTrailVFX(card);
}

void WorksBureauUI::ShowWorksInfoViewer(WorkingPolicy policy, const std::string& name) {
    HOTFIX(ShowWorksInfoViewer, policy, name);
    worksInfoViewer->UpdateScheduleInfos(policy, name);
}

void WorksBureauUI::HideWorksInfoViewer() {
    HOTFIX(HideWorksInfoViewer);
    worksInfoViewer->GetObject().SetActive(false);
}

void WorksBureauUI::OnConfirm() {
    HOTFIX(OnConfirm);
    auto* const works = GetSubsystem<WorksBureauSystem>();
    if (!currentPolicySelection || !works) return;
    works->ChangeWorkingPolicy(int(currentPolicySelection->Policy.Get()));
    UIManager::Instance()->DestroyAllBacktrack();
    // The camera is moved back only if the window was opened with a BuildingSpace and that still
    // exists.
    if (const auto* const space = Engine::DataAs<Engine::Ref<BuildingSpace>>(InitData()); space && *space)
        (*space)->BackCameraToRecordY();
}

void WorksBureauUI::PlaceOn(const WorksPolicyViewer* card, Engine::RectTransform& thing) {
    HOTFIX_STATIC(WorksBureauUI, PlaceOn, card, thing);
    // Hidden first, so that a null card leaves it hidden and the move to another card is not seen.
    thing.GetObject().SetActive(false);
    if (!card) return;
    thing.SetParent(&card->GetTransform(), Engine::Keep::LocalPlacement);
    thing.SetAnchoredPosition({});
    thing.GetObject().SetActive(true);
}

void WorksBureauUI::ShowSelectWithTrailVFX(const WorksPolicyViewer& card) {
    HOTFIX(ShowSelectWithTrailVFX, card);
    PlaceOn(&card, *selectVFX);
    // The earlier run is completed before its tween is overwritten below and before the stops are
    // hidden for the new run.
    _vfxSeqence.Complete();
    // Each run has a light of its own, which the end handler below destroys.
    Engine::SceneObject& light = trailVFX->Clone(&card.GetObject());
    light.SetActive(true);

    std::vector<Engine::Ref<Engine::RectTransform>> stops;
    for (const auto& stop : card.nodesVFX) stops.emplace_back(stop);
    // The confirm button has to be the last stop, because the end handler treats the last one
    // differently.
    stops.emplace_back(ConfirmVFX);
    Engine::TweenSequence way;
    for (const auto& stop : stops) {
        stop->GetObject().SetActive(false);
        // The stops share the time evenly, whatever their distance: three nodes and the button
        // make four stops of 0.15 seconds each. A stop lights up when the light reaches it.
        way.Then(Engine::MoveTo(light.GetTransform(), stop->Position(), TrailSeconds / float(stops.size()))
                     .OnEnd(this, [stop] { stop->GetObject().SetActive(true); }));
    }
    _vfxSeqence = way;
    // The handler outlives this method, so it takes the stops by value and the light as a Ref that
    // it can test before use.
    _vfxSeqence.OnEnd(this, [light = Engine::Ref(&light), stops] {
        if (light) light->Destroy();
        // The stops on the way go dark again, while the one at the confirm button stays lit until
        // the next run hides it.
        for (const auto& stop : stops)
            if (stop != stops.back()) stop->GetObject().SetActive(false);
    });
}
