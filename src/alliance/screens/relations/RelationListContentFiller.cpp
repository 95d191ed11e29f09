/*
 * Fills one row per relation from the template and shows a placeholder object when the list is
 * empty.
 */
#include "alliance/screens/relations/RelationListContentFiller.h"

#include "alliance/screens/relations/RelationListItem.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(RelationListContentFiller);

void RelationListContentFiller::SetData(const std::vector<std::shared_ptr<Wire::GuildRelation>>& list,
                                        bool isApplication) {
    HOTFIX(SetData, list, isApplication);
    NothingObj->SetActive(list.empty());
    // The flag is captured by value and goes to each row, which needs it to choose between
    // relation and application buttons.
    _listData.Update(*ItemTemplate, list, [isApplication](RelationListItem& row, const auto& relation) {
        row.SetData(relation, isApplication);
    });
}

void RelationListContentFiller::Clear() {
    HOTFIX(Clear);
    _listData.Show();
}
