#pragma once

#include <memory>
#include <vector>

#include "events/component/BaseComponent.h"

class March;
class WorldMapShipFactory;
class WorldMapShipSingleView;
enum class ETroopType : std::int32_t;

/// The ships of a march in a column, of pooled ships. A march without known ships shows one while it carries a troop of
/// the player.
class WorldMapShipMarchGroup : public BaseComponent {
public:
    Engine::Ref<WorldMapShipFactory> factory;  ///< lends the ships; set it first

    void InitView(std::shared_ptr<::March> march);
    /// Lets as many ships be seen as have room behind the start.
    void UpdateDistance(float distance);
    int ShipViewCount() const { return int(_usedViewList.size()); }
    /// Gives back the ships.
    void DoRelease();

private:
    /// The one ship of a troop whose kind is not known.
    void FindOwnTroop();
    /// At this place of the column; the kind is one of March::ShipTypeList.
    void AddShipView(int place, int kind);

    std::shared_ptr<::March> _march;
    std::vector<Engine::Ref<WorldMapShipSingleView>> _usedViewList;  ///< by place; empty for a ship without a template
    ETroopType _type{};                                              ///< unknown until there is a ship
};
