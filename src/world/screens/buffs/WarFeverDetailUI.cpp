/*
 * Fills the window once, at its start, from a single WarFeverTable: two texts, and one row for
 * each range of levels. Rows 0, 2 and 4 get a background, 1 and 3 none, which stripes the list.
 */
#include "world/screens/buffs/WarFeverDetailUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/buffs/WarFeverItem.h"
#include "world/screens/buffs/WarFeverItemData.h"

ENGINE_COMPONENT(WarFeverDetailUI);

void WarFeverDetailUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    const auto table = WarFeverTable::Make();
    _ability->SetText(table.ability);
    _warFeverIntro->SetText(table.introduction);
    _feverData.Show(*_warFeverItem, table.rows, [](WarFeverItem& row, const WarFeverItemData& data, int index) {
        row.RefreshView(data.levelRange, data.content, index % 2 == 0);
    });
}
