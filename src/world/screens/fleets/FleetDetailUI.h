/*
 * Declares a view that one call to Init fills from a fleet: it looks up the captains, fills their
 * cards and lists their abilities together.
 */
#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class Captain;
class Fleet;
class FleetCaptainAbilityItemUI;
class FleetCaptainDetailIcon;
namespace Engine {
class ScrollRect;
}

/// The captains of a fleet and what their skills give it together.
class FleetDetailUI : public Engine::Component {
public:
    void Init(const Fleet& fleet);

private:
    // Null without a captain system, or when that has no captain for the id.
    static std::shared_ptr<Captain> GetCaptain(int id);

    Engine::Field<Engine::ScrollRect> Scroll{this, "Scroll"};
    Engine::Field<FleetCaptainAbilityItemUI> AbilityObj{this, "AbilityObj"};  ///< the first row of many
    Engine::Field<Engine::SceneObject> AbilityParent{this, "AbilityParent"};
    Engine::Field<Engine::SceneObject> CaptainTitleObj{this, "CaptainTitleObj"};
    Engine::Field<Engine::SceneObject> CaptainUIParent{this, "CaptainUIParent"};
    // Matched by position with the fleet's CaptainList; a gap there hides its card.
    Engine::FieldList<FleetCaptainDetailIcon> CaptainUIs{this, "CaptainUIs"};

    RecordRows _abilities;
};
