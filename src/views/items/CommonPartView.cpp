/*
 * Fills the widgets of a ship part from the part's bind and its table row, and remembers the ship
 * handed to it. Widgets that the layout lacks are skipped.
 */
#include "views/items/CommonPartView.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "ships/ShipSetInfo.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/ships/PartSettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(CommonPartView);

void CommonPartView::ShowPartInfo(const PartInfoBind& part) {
    HOTFIX(ShowPartInfo, part);
    _partType = part.Type;
    if (const auto* const setting = TableManager::PartBaseSettings::Get(part.Id)) {
        if (_name) _name->SetStringKey(setting->Name);
        if (_info) _info->SetStringKey("");
        if (_icon) ImageLoader::LoadByIconResourceId(setting->IconResource, _icon);
    }
    // Level and quality come from the bind, not the table, so they are set even without a row.
    // Level 3 reads "+3".
    if (_level) _level->SetText(Core::Format("+{0}", part.Level()));
    if (_qualitySwitcher) _qualitySwitcher->Switch(part.Quality());
}

void CommonPartView::SetShipInfo(std::shared_ptr<ShipSetInfo> ship) {
    HOTFIX(SetShipInfo, ship);
    _lastShipInfo = std::move(ship);
}
