/*
 * Fills one row of the report from a table id, a stack size and a count. The ship and building
 * paths look up their own tables, refresh the common fields and return the power, which is raised
 * last together with the count. The parts gathered for a ship are kept, because the part views
 * draw from them and a later tap looks up its part there.
 */
#include "battle/screens/setup/StageReportItem.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "battle/screens/setup/ShipGroupPower.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/EnumNames.h"
#include "engine/script/Hotfix.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"

ENGINE_COMPONENT(StageReportItem);

void StageReportItem::OnCreated() {
    HOTFIX(OnCreated);
    // The views are bound once for the life of the row; the handler gets only a part id, so it
    // also works after the row is filled anew.
    for (auto& part : _partView) part->onClick = {this, &StageReportItem::ShowPart};
}

void StageReportItem::Init(const StageReport::UnitReportInfo& info) {
    HOTFIX(Init, info);
    // A building adds no parts, so without this a row that showed a ship before would keep that
    // ship's parts.
    _parts.clear();
    const int power = info.isBuilding ? ShowBuilding(info) : ShowShip(info);
    _onCountChanged.Raise(std::to_string(info.count));
    _onPowerChanged.Raise(ORVUtility::ConvertIntToStringWithCommas(power));
}

int StageReportItem::ShowBuilding(const StageReport::UnitReportInfo& info) {
    HOTFIX(ShowBuilding, info);
    const auto* const tower = TableManager::TowerSettings::Get(info.tableId);
    // Returns before the refresh: the icon, name, level and part views keep their state, while the
    // count and a power of 0 are still raised.
    if (!tower) return 0;
    RefreshView(tower->IconResource, tower->Level, tower->Name, tower->Count);
    return tower->GetPower();
}

int StageReportItem::ShowShip(const StageReport::UnitReportInfo& info) {
    HOTFIX(ShowShip, info);
    const auto* const ship = TableManager::ShipSettings::Get(info.tableId);
    if (!ship) return 0;
    const auto* const group = TableManager::ShipGroupSettings::GetSetting(info.tableId, info.fleetSize);
    PartViewInitData part;
    // Only slots that yield a part are added, so the parts close up: with slots 0 and 3 filled,
    // they take the first two views.
    for (int slot = 0; group && slot < 5; ++slot)
        if (group->GetPartInfo(slot, part)) _parts.push_back(part);
    // The tripled braces yield a literal pair around the type's name, so a name X becomes {X}, the
    // form of a text key. The parts must be gathered before this call, which hands them to the
    // views.
    RefreshView(ship->IconResources2, ship->Level, Core::Format("{{{0}}}", Core::EnumName(EShipType(ship->Type))),
                info.fleetSize);
    // A ship without a group is still shown, but with no parts and a power of 0, and the error
    // names its table id.
    if (group) return GetShipGroupPower(*group);
    Debug::LogError(Core::Format("錯誤的ShipGroupId: {0}", info.tableId));
    return 0;
}

void StageReportItem::RefreshView(int iconId, int level, const std::string& name, int fleetSize) {
    HOTFIX(RefreshView, iconId, level, name, fleetSize);
    const auto* const icon = TableManager::IconResourcesSettings::Get(iconId);
    _icon.Load(icon ? icon->Path : "", {this, [this](std::shared_ptr<Engine::Sprite> sprite) {
                                            // A null sprite is not passed on, so the previous icon
                                            // stays with the listeners.
                                            if (sprite) _onIconChanged.Raise(std::move(sprite));
                                        }});
    _onLevelChanged.Raise(std::to_string(level));
    _onNameChanged.Raise(name);
    _onAmountChanged.Raise(ORVUtility::ConvertIntToStringWithCommas(fleetSize));
    // Views beyond the last part get default data, which replaces whatever they showed before.
    for (std::size_t slot = 0; slot < _partView.Size(); ++slot)
        _partView[slot]->InitView(slot < _parts.size() ? _parts[slot] : PartViewInitData());
}

void StageReportItem::ShowPart(int partId, Engine::RectTransform* target) {
    HOTFIX(ShowPart, partId, target);
    // Searches only this row's parts; if two share an id, the first is explained, and an unknown
    // id opens nothing.
    const auto part =
        std::ranges::find(_parts, partId, [](const PartViewInitData& shown) { return shown.setting->PartID; });
    if (part != _parts.end())
        UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemPartData>(*part, target));
}
