#pragma once

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/UIName.h"

class TileInfo;
class WorldMapObject;
class WorldMapUiController;

/// Shows one kind of thing on the world map: ports, resource fields, aliens or buildings of alliances. Each tile object
/// has one component for each kind, and drives the one that its tile is of.
///
/// Labels and lasting effects exist only while the model is in sight: DoBecameVisible makes them, and so does an update
/// of a model that is seen.
class WorldMapTileKind : public BaseComponent {
public:
    Engine::Field<WorldMapObject> worldMapObject{this, "worldMapObject"};

    /// From the first step of an update to its last, also when it was cut short in between.
    bool IsDirty = false;

    virtual bool IsKindOf(const TileInfo& tile) const = 0;
    /// Shows the tile's record. The tile object runs it, and stops it when the next one begins. Take the record by
    /// value before the first wait, since the tile goes on changing.
    virtual Engine::Routine UpdateInfo(const TileInfo& tile) = 0;
    /// Puts away everything and is no longer dirty. The tile is still bound and tells why.
    virtual void Clear() = 0;
    virtual void DoBecameVisible() = 0;
    virtual void DoBecameInvisible() = 0;
    /// Opens the window about it (see ShowTapWindow).
    virtual void OnClick() = 0;

    // The label, while there is one.
    virtual void ShowShortCutUi() = 0;
    virtual void HideShortCutUi() = 0;

protected:
    /// Lends the labels; null without a scene.
    WorldMapUiController* UiController() const;
    /// The label is hidden for as long as the window is open.
    void ShowTapWindow(UIName window);
};
