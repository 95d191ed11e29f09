#pragma once

#include <vector>

#include "alliance/buildings/SuperMineInfoList.h"
#include "engine/loop/Routine.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"

class AmountText;
class SuperMineListRow;

/// The rich fields in the territory of the player's alliance. It shows those of the last answer until a new one comes.
class SuperMineListTab : public BaseComponent {
public:
    /// Asks the server again.
    void Refresh();
    void DoUpdate(const SuperMineInfoList& infoList);

    void OnEnabled() override;

private:
    Engine::Routine RefreshAysnc();

    Engine::Field<AmountText> occupyAmount{this, "occupyAmount"};
    Engine::Field<AmountText> recoverAmount{this, "recoverAmount"};
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<SuperMineListRow> rowTemplate{this, "template"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};

    std::vector<SuperMineInfoList::ResourceTileInfoWrap> _infoList;
    RecordRows _rows{list};
    Engine::RoutineHandle _refreshing;
};
