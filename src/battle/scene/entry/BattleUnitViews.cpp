/*
 * Makes scene objects for units when the simulation asks for them, and recycles them at the end. A
 * request arrives on the driver's own event system, is wrapped in a ModuleEventPasser and sent to
 * the process-wide one, and comes back to this class, where DoClientUnitCreate builds the view and
 * links it with its unit. A view that throws is logged, and the remaining units go on.
 */
#include "battle/scene/entry/BattleUnitViews.h"

#include "app/CommonNames.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/units/factories/ClientUnitCreateEvent.h"
#include "core/log/Debug.h"
#include "engine/loop/Log.h"
#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"

void BattleUnitViews::Listen(GameLogic::BattleModuleClientDriver& driver) {
    driver.ModuleUsedEventSystem().RegisterListenerWithObject<GameLogic::ClientUnitCreateEvent>(
        [this](GameLogic::ClientUnitCreateEvent& event) { OnClientUnitCreateEvent(event); }, this);
    // The driver's event system is new with each battle, the process-wide one is not: a second
    // registration there would build a view twice per request.
    if (std::exchange(_isListening, true)) return;
    EventSystem::Instance().RegisterListenerWithObject<ModuleEventPasser>(
        [this](const ModuleEventPasser& passer) { OnClientUnitCreateEvent_Pass(passer); }, this);
}

void BattleUnitViews::OnClientUnitCreateEvent(GameLogic::ClientUnitCreateEvent& event) {
    HOTFIX(OnClientUnitCreateEvent, event);
    // The handle gets the address of the event itself, not of a copy.
    EventSystem::Instance().SendEvent(ModuleEventPasser::Allocate(GameLogic::Handle<BattleEvent::IEvent>(&event)));
}

void BattleUnitViews::OnClientUnitCreateEvent_Pass(const ModuleEventPasser& passer) {
    HOTFIX(OnClientUnitCreateEvent_Pass, passer);
    const auto* const event = GameLogic::As<GameLogic::ClientUnitCreateEvent>(passer.passEvent.Get());
    // A passer can carry events of other kinds, for which the cast gives null.
    if (!event) return;
    try {
        DoClientUnitCreate(*event);
    } catch (const std::exception&) {
        // One faulty view does not stop the others.
        Debug::LogErrorFormat("The view {0} cannot be made: {1}", event->TemplatePath, Engine::ExceptionText());
    }
}

void BattleUnitViews::DoClientUnitCreate(const GameLogic::ClientUnitCreateEvent& event) {
    HOTFIX(DoClientUnitCreate, event);
    GameLogic::BaseUnit& unit = *event.Target;
    // The unit may have been destroyed between the request and this later call.
    if (unit.IsDestroyed()) return;
    // A special action replaces the whole making of a view, template included.
    if (event.SepecialAction) return event.SepecialAction(unit);
    auto* const loader = LoadManager::Instance();
    if (!loader) return;

    const std::string_view path = event.TemplatePath;
    Engine::SceneObject* const object = loader->InstantiateFromPreloadTemplate(path);
    if (!object) {
        Debug::LogFormat("Init BattleUnit Fail GameUnit = null UnitID = [{0}], Path = {1}", event.SettingId, path);
        // This unit stays without a view, but the template is now requested, so that a later unit
        // with the same path can get one.
        loader->PreloadTemplate(std::string(path), Utility::Resource::KeepUntil::SceneChange);
        return;
    }
    Engine::SceneObject* viewObject = object;
    if (!event.ParentPath.empty())
        if (auto* const parent = loader->InstantiateFromPreloadTemplate(event.ParentPath)) {
            // The object keeps its local placement, and so moves along with the parent. From here
            // on the view is looked for on the parent. If no parent can be made, the object stands
            // alone and is searched itself.
            object->GetTransform().SetParent(&parent->GetTransform(), Engine::Keep::LocalPlacement);
            viewObject = parent;
        }
    auto* const view = viewObject->Get<GameLogic::IVisibleUnit>();
    if (!view) return Debug::LogFormat("There is no view on the object of unit {0}, {1}", event.SettingId, path);
    // Both directions of the link are set before the refresh, so that unit and view can reach each
    // other in it.
    unit.SetVisibleUnit(view);
    view->SetUnit(&unit);
    unit.RefreshVisibleUnitProcess();
}

void BattleUnitViews::GiveBack(GameLogic::BattleModuleClientDriver& driver) {
    // The listening ends first, so no new view is made while the others are handed back.
    if (std::exchange(_isListening, false)) EventSystem::Instance().UnregisterAll(this);
    GameLogic::BattleModuleDriver::UnitList units;
    driver.GetAllUnits(units);
    for (const auto& unit : units) {
        try {
            // The cast gives null for a unit without a view, and for a view of another class, so
            // these are passed over.
            if (auto* const view = dynamic_cast<BaseVisibleUnit*>(unit->VisibleUnit())) view->RecycleSceneObject(0, 0);
        } catch (const std::exception&) {
            // The others go all the same, and the battle with them.
            Debug::LogErrorFormat("The view of {0} cannot be given back: {1}", unit->Name(), Engine::ExceptionText());
        }
    }
}
