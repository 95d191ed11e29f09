/*
 * Reduces the visibility of several renderers to one state for a model and reports its changes.
 * Initialize picks the objects to watch once, from OnStart or the first IsVisible call. Their
 * events start CheckVisibility, which waits, reads the state anew and compares it with
 * _visibleLast. Disabling reports at once, without that wait.
 */
#include "services/visibility/VisibilityDetectableObjectController.h"

#include <algorithm>
#include <utility>

#include "engine/loop/Runtime.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/Layers.h"

ENGINE_COMPONENT(VisibilityDetectableObjectController);

namespace {

/// The first of the largest ones; null when there is none with a size.
Engine::Renderer* LargestOf(const std::vector<Engine::Renderer*>& renderers) {
    Engine::Renderer* largest = nullptr;
    float longestDiagonal = 0;
    for (Engine::Renderer* const renderer : renderers) {
        const float diagonal = Length(renderer->WorldBounds().size);
        // Equal sizes keep the earlier one: diagonals 3, 5, 5 choose the second. Those of size 0
        // never pass, as the search begins at 0.
        if (diagonal <= longestDiagonal) continue;
        longestDiagonal = diagonal;
        largest = renderer;
    }
    return largest;
}

}  // namespace

void VisibilityDetectableObjectController::OnStart() {
    HOTFIX(OnStart);
    Initialize();
}

void VisibilityDetectableObjectController::Initialize() {
    HOTFIX(Initialize);
    // The flag is set before anything is watched, so later calls cannot subscribe twice.
    if (std::exchange(_initialized, true)) return;
    if (autoChooseObject) return ChooseObjects();
    for (const auto& object : manualChosenObjects)
        if (object) Watch(*object);
}

void VisibilityDetectableObjectController::ChooseObjects() {
    HOTFIX(ChooseObjects);
    // Levels of detail replace one another on screen, so each needs a renderer of its own to be
    // watched.
    if (const auto* const details = GetObject().GetInChildren<Engine::DetailGroup>()) {
        for (const auto& level : details->levels) {
            std::vector<Engine::Renderer*> renderers;
            for (const auto& renderer : level->renderers)
                if (renderer) renderers.push_back(renderer);
            const auto* const largest = LargestOf(renderers);
            // If none has a size, the first one stands in; an empty level gives null, which Watch
            // skips.
            Watch(largest || renderers.empty() ? largest : renderers.front());
        }
        return;
    }
    const auto all = GetObject().GetAllInChildren<Engine::Renderer>();
    std::vector<Engine::Renderer*> solid;
    // Foam is drawn by the sea, and no other camera ever sees it.
    std::ranges::copy_if(all, std::back_inserter(solid),
                         [foam = Engine::Service<Engine::Layers>().Number("OceanDecal")](const auto* renderer) {
                             return !dynamic_cast<const Engine::ParticleRenderer*>(renderer) &&
                                    renderer->GetObject().layer != foam;
                         });
    const auto* const largest = LargestOf(solid);
    // The fallback comes from the unfiltered list, so a particle renderer may be watched when no
    // solid one has a size.
    Watch(largest || all.empty() ? largest : all.front());
}

void VisibilityDetectableObjectController::Watch(const Engine::Renderer* renderer) {
    HOTFIX(Watch, renderer);
    if (!renderer) return;
    // Reuses a detector that is there already, even an inactive one, instead of adding a second.
    auto* const present = renderer->GetObject().GetInChildren<VisibilityDetectableObject>(Engine::Inactive::Include);
    Watch(present ? *present : renderer->GetObject().Add<VisibilityDetectableObject>());
}

void VisibilityDetectableObjectController::Watch(VisibilityDetectableObject& object) {
    HOTFIX(Watch, object);
    _visibilityDetectableObjs.push_back(Engine::Ref<VisibilityDetectableObject>::Lasting(&object));
    object.onVisible.Add(this, &VisibilityDetectableObjectController::OnObjectChanged);
    object.onInvisible.Add(this, &VisibilityDetectableObjectController::OnObjectChanged);
}

bool VisibilityDetectableObjectController::IsAnyVisible() const {
    HOTFIX(IsAnyVisible);
    return std::ranges::any_of(_visibilityDetectableObjs,
                               [](const auto& object) { return object && object->IsVisible(); });
}

bool VisibilityDetectableObjectController::IsVisible() {
    HOTFIX(IsVisible);
    // Callers may ask before OnStart, when nothing would be watched yet.
    Initialize();
    return IsAnyVisible();
}

void VisibilityDetectableObjectController::OnObjectChanged() {
    // Events during a running wait start no second routine. The one that waits reads the state at
    // its end, so it covers them too.
    HOTFIX(OnObjectChanged);
    // Not a routine of this component, since it must outlast a short time in which the model is switched off.
    if (_handler.IsDone()) _handler = GetRuntime().StartRoutine(CheckVisibility());
}

Engine::Routine VisibilityDetectableObjectController::CheckVisibility() {
    HOTFIX_ROUTINE(CheckVisibility);
    co_await Engine::Seconds(0.1);
    const bool isVisible = GetObject().IsActive() && IsAnyVisible();
    // Leaving and returning within the 0.1 s ends in the same state, and listeners hear nothing.
    if (std::exchange(_visibleLast, isVisible) == isVisible) co_return;
    if (isVisible)
        DoBecameVisible();
    else
        DoBecameInvisible();
}

void VisibilityDetectableObjectController::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    onVisiblityChange.Raise(true);
}

void VisibilityDetectableObjectController::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    if (!IsAnyVisible()) onVisiblityChange.Raise(false);
}

void VisibilityDetectableObjectController::OnDisabled() {
    HOTFIX(OnDisabled);
    // Raised directly, because DoBecameInvisible stays silent while a watched object still counts
    // as visible. Resetting _visibleLast keeps a check that is still waiting from telling it
    // twice.
    if (std::exchange(_visibleLast, false)) onVisiblityChange.Raise(false);
}

void VisibilityDetectableObjectController::OnDestroyed() {
    HOTFIX(OnDestroyed);
    // The routine belongs to the runtime and would otherwise resume on a destroyed component.
    _handler.Stop();
}
