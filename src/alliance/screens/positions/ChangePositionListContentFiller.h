#pragma once

#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class PositionListItem;

/// The positions that a member can get: all but the leader's.
class ChangePositionListContentFiller : public BaseComponent {
public:
    using ToggleCallback = Engine::Callback<void(int positionId)>;

    /// The callback hears what the player chooses.
    void SetData(ToggleCallback toggleCallback, std::uint64_t playerId);
    void OnValueChange(int positionId);

private:
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<PositionListItem> Template{this, "Template"};
    RecordRows _rows{ListScrollRect};

    std::uint64_t _playerId = 0;
    ToggleCallback _toggleCallback;
    int _currentPosition = 0;
};
