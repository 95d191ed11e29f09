#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "battle/scene/overlays/BaseBuildingInfoUIContent.h"
#include "battle/scene/overlays/HPValueContent.h"
#include "battle/scene/overlays/LifeTermContent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

namespace BattleField {
class IUpdateEntry;
}
class AddPositionSyncEvent;
class BattleBuildingInfoSync;
class BattleUISwitch;
class LifeTermInfoSync;
class PositionSyncMineCampEvent;
class RemovePositionSyncEvent;

/// A widget and the unit that it stays over.
struct PositionSyncBind {
    Engine::Ref<Engine::Transform> usedTarget;
    Engine::Ref<IPositionSync> followerTarget;  ///< null until its template is there
    int distanceFromTargetHeight = 0;
};

/// Puts bars and gauges over the units of a battle when events ask for them, and moves them along once in each update
/// of the battle. A widget ends with the object of its unit, or when an event says so.
class PositionSyncHandler : public BaseComponent {
public:
    template <class Widget>
    using WidgetTemplate = Engine::Field<Utility::ObjectFieldSaveAsString<Widget>>;

    WidgetTemplate<HPValueContent> usedTemplate{this, "usedTemplate"};
    WidgetTemplate<HPValueContent> usedMineTemplate{this, "usedMineTemplate"};  ///< for the player's own units
    WidgetTemplate<LifeTermContent> usedLifeTermTemplate{this, "usedLifeTermTemplate"};
    WidgetTemplate<BaseBuildingInfoUIContent> usedBuildingTemplate{this, "usedBuildingTemplate"};
    Engine::Field<Engine::Transform> placeTarget{this, "placeTarget"};      ///< the sheet that holds all widgets
    Engine::Field<Engine::Transform> faceTransform{this, "faceTransform"};  ///< the widgets are turned like it
    Engine::Field<BattleField::IUpdateEntry> updateEntry{this, "updateEntry", Engine::Unset::StaysEmpty};

    void DoUpdate(float elapsedTime);

protected:
    void OnStart() override;

private:
    using Bind = std::shared_ptr<PositionSyncBind>;

    void OnRemovePositionSync(const RemovePositionSyncEvent& event);
    void OnPositionSyncMineCamp(const PositionSyncMineCampEvent& event);
    void OnBattleUISwitch(const BattleUISwitch& event);

    /// Runs the routine for each event of its kind. It keeps the event until the widget is there.
    template <class Event>
    void AddOn(Engine::Routine (PositionSyncHandler::*add)(Counted<Event> event));
    Engine::Routine AddHealthBar(Counted<AddPositionSyncEvent> event);
    Engine::Routine AddBuildingInfo(Counted<BattleBuildingInfoSync> event);
    Engine::Routine AddLifeTerm(Counted<LifeTermInfoSync> event);

    /// A place in the list for a widget over the object.
    Bind Follow(Engine::SceneObject& target);
    /// Null when the object has gone in the meantime, or when there is no such template.
    template <class Widget>
    Widget* Make(const WidgetTemplate<Widget>& source, const PositionSyncBind& bind) const;
    void Show(PositionSyncBind& bind, IPositionSync& widget, int distanceFromTargetHeight) const;
    void Place(const PositionSyncBind& bind) const;
    /// Ends the widgets whose objects are gone and, of the others, those that are meant.
    void Drop(const std::function<bool(const PositionSyncBind&)>& isMeant);

    std::vector<Bind> _allMapping;  ///< in the order in which they were asked for
    std::uint64_t _mineId = 1;      ///< the player who watches
    GameLogic::CampType _mineType = GameLogic::CampType::Attacker;
    bool _showAll = true;
};
