/*
 * Declares a panel that groups bases by size and also lends its texts and colours to the entries.
 * The groups come from the configured fields of spaceDatas, while their folding and contents are
 * filled in at run time. SpaceItem calls ShowState and reads emptySpace, and SpaceTitleItem
 * reports its clicks to OnSwitchClick.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/maths/Geometry.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"

class GuildBuildingSpaceInfo;
class LanguageSwitcher;
class SpaceItemRow;
class SpaceTitleItem;

/// The strategic bases that are known, by their sizes.
class SpaceListPanel : public BaseComponent {
public:
    struct SpaceData : Engine::Record {
        Engine::Field<int> size{this, "size"};
        Engine::Field<std::string> titleTxt{this, "titleTxt"};

        // Not a configured field: a group starts unfolded, and Refresh leaves the player's choice
        // alone.
        bool isShown = true;
        std::vector<std::shared_ptr<GuildBuildingSpaceInfo>> spaces;
    };
    enum class Holder { Nobody, Others };

    void Refresh();
    /// Folds or unfolds the bases of this size.
    void OnSwitchClick(int size);
    /// Says who holds a base on which the alliance has no building.
    void ShowState(LanguageSwitcher& text, Holder holder) const;

    void OnCreated() override;
    void OnEnabled() override;

    Engine::Field<std::string> emptySpace{this, "emptySpace"};

private:
    void FindSpaces();
    void RefreshList();

    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<SpaceItemRow> spaceItemRowTemplate{this, "spaceItemRowTemplate"};
    Engine::Field<SpaceTitleItem> spaceTitleItemTemplate{this, "spaceTitleItemTemplate"};
    Engine::Field<std::string> noBuilding{this, "noBuilding"};
    Engine::Field<std::string> hasOthersBuilding{this, "hasOthersBuilding"};
    Engine::Field<Engine::Color> ourColor{this, "ourColor"};
    Engine::Field<Engine::Color> otherColor{this, "otherColor"};
    Engine::FieldList<SpaceData> spaceDatas{this, "spaceDatas"};

    // Has to stay below listScrollRect, from which it is initialised, because members are
    // constructed in the order of their declaration.
    RecordRows _rows{listScrollRect};
};
