/*
 * Builds a table of rights against positions each time it is enabled. OnEnabled collects the
 * rights and takes the alliance's list of positions once, and SetData then draws a row per right.
 * The marks in a row line up by place with that list, so the rows must share the same order of
 * positions.
 */
#include "alliance/screens/positions/AuthorityListContentFiller.h"

#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/GuildSettings.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(AuthorityListItem);
ENGINE_COMPONENT(AuthorityListContentFiller);

void AuthorityListItem::SetData(const TableManager::AuthoritySetting& setting,
                                const std::vector<GuildAuthority::Entry>& positions) {
    HOTFIX(SetData, setting, positions);
    AuthorityName->SetStringKey(setting.PositionInfo);
    // The place is checked before the list is indexed: with 5 marks and 3 positions, marks 3 and 4
    // (counted from 0) are switched off. Positions beyond the number of marks are not shown.
    for (std::size_t place = 0; place < EnableIconList.Size(); ++place)
        EnableIconList[place]->SetActive(place < positions.size() && positions[place].second->IsPermission(setting.ID));
}

void AuthorityListContentFiller::OnEnabled() {
    HOTFIX(OnEnabled);
    std::vector<const TableManager::AuthoritySetting*> rights;
    for (const auto& right : TableManager::AuthoritySettings::GetAll()) rights.push_back(&right);
    // The fill function owns its copy of the positions, so it stays usable after this method
    // returns and gives the rows the same list.
    _rows.Show(
        *Template, rights,
        [positions = OwnAlliance::Members().GuildAuthority.GetAuthorityList()](
            AuthorityListItem& row, const TableManager::AuthoritySetting* right) { row.SetData(*right, positions); });
}
