#pragma once

#include <initializer_list>

#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"
#include "world/alerts/AlertSystem.h"

/// Base of the lists of those who are coming. While it is shown it follows the alerts.
class AlertPage : public BaseComponent {
public:
    using Packet = std::shared_ptr<Wire::InformationCenterPacket>;

    void OnEnabled() override;

    virtual void Refresh() = 0;

protected:
    enum class Gatherers {
        Hostile,  ///< strangers, and all who head for a tile on which a troop of the player gathers
        Friendly  ///< the other members of his alliance
    };

    void OnDisableFromBase() override;

    /// Those of these types, in this order, and then the gatherers.
    static AlertSystem::Packets Approaching(std::initializer_list<ETroopType> types, Gatherers gatherers);
    static bool IsConflict(const Wire::InformationCenterPacket& packet);

    Engine::Field<Engine::SceneObject> _nothing{this, "_nothing"};  ///< shown when nobody comes
    Engine::Field<ListScrollRect> _scrollRect{this, "_scrollRect"};

    RecordRows _rows{_scrollRect};
    AlertSystem::Packets _packets;
};
