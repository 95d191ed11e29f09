/*
 * Switches the visible parts of a walker: the object for normal or raised speed, the package, and
 * the weld or scan effect of the area it works in. The speed side follows the WorkerSpeedUp
 * property, which is subscribed when the component is enabled and dropped when it is disabled. The
 * work side follows the calls of Initial and PlayEffect.
 */
#include "base/scene/ambience/folk/FolkAgent.h"

#include "engine/script/Hotfix.h"
#include "render/effects/EffectPlayer.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(FolkAgent);

void FolkAgent::OnEnabled() {
    HOTFIX(OnEnabled);
    _listener = SubscribeProperty<bool>(PropertyObserve::PropertyKey::WorkerSpeedUp, &FolkAgent::OnStateChanged);
    // Applies the current value by hand, so a walker enabled in the middle of a buff doesn't wait
    // for the next change; without a listener it counts as no buff.
    OnStateChanged(false, _listener && _listener->Value());
}

void FolkAgent::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnsubstribeAllPropertyListener();
    _listener = nullptr;
}

void FolkAgent::OnStateChanged(bool previous, bool next) {
    HOTFIX(OnStateChanged, previous, next);
    _isFever = next;
    SceneObjectExtensionMethods::SetActiveSafe(_normalSpeedGo, !next);
    SceneObjectExtensionMethods::SetActiveSafe(_speedUpGo, next);
}

void FolkAgent::Initial(FolkArea area) {
    HOTFIX(Initial, area);
    ShowPackage(false);
}

void FolkAgent::PlayEffect(FolkArea area) {
    HOTFIX(PlayEffect, area);
    switch (area) {
        case FolkArea::Resource:
            // The target is fixed here, before the wait in DoUnLoad: a package shown now is hidden
            // 1.5 seconds later, a hidden one is shown.
            if (_packageGo) StartRoutine(DoUnLoad(!_packageGo->IsActiveSelf()));
            break;
        case FolkArea::Construction:
        case FolkArea::Repair:
            ShowPackage(false);
            if (_effectWeld) _effectWeld->PlayEffectAll();
            break;
        case FolkArea::Research:
        case FolkArea::Shipyard:
            ShowPackage(false);
            if (_effectScan) _effectScan->PlayEffectAll();
            break;
        case FolkArea::IdleArea:
            ShowPackage(false);
            break;
        case FolkArea::MilitaryArea:
            break;
    }
}

void FolkAgent::ShowPackage(bool isShown) {
    HOTFIX(ShowPackage, isShown);
    SceneObjectExtensionMethods::SetActiveSafe(_packageGo, isShown);
}

Engine::Routine FolkAgent::DoUnLoad(bool state) {
    HOTFIX_ROUTINE(DoUnLoad, state);
    co_await Engine::Seconds(1.5);
    ShowPackage(state);
}
