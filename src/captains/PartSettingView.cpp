/*
 * Fills one tile with a ship part's name, quality and icon, and turns type numbers into text keys.
 * InitView keeps the data before it decides whether there is anything to show, so Part() answers
 * for a hidden view too. The key lookups are static and use no state of a view.
 */
#include "captains/PartSettingView.h"

#include <array>

#include "engine/script/Hotfix.h"
#include "items/views/ItemSettingView.h"
#include "tables/ships/PartSettings.h"

ENGINE_COMPONENT(PartSettingView);

void PartSettingView::InitView(const PartViewInitData& data) {
    HOTFIX(InitView, data);
    _part = data;
    // A later call with a row switches the object on again, so one view can serve many parts.
    GetObject().SetActive(data.setting != nullptr);
    if (!data.setting) return;
    _tile->SetName(data.setting->Name);
    _tile->SetQuality(data.quality);
    _tile->LoadImage(data.setting->IconResourcesPath());
}

std::string PartSettingView::GetShipLanguageKey(int type) {
    HOTFIX_STATIC(PartSettingView, GetShipLanguageKey, type);
    static constexpr std::array ShipTypeToLanguageKey{"{UI_Factory_Alltype_21}", "{UI_Shipyard_TagSubmarine_20}",
                                                      "{UI_Shipyard_TagDestory_18}", "{UI_Shipyard_TagAircraft_19}",
                                                      "{UI_Shipyard_TagBattleShips_17}"};
    // The number is the position in the array: 1 gives the submarine key, and 5 is past the end.
    return ShipTypeToLanguageKey.at(std::size_t(type));
}

std::string PartSettingView::GetEquipLanguageKey(int type) {
    HOTFIX_STATIC(PartSettingView, GetEquipLanguageKey, type);
    // The order is the contract: an entry put in between would shift the later types to wrong
    // texts.
    static constexpr std::array EquipTypeToLanguageKey{"",
                                                       "{UI_Shipyard_Weapon_23}",
                                                       "{UI_Shipyard_Amor_26}",
                                                       "{UI_Shipyard_Engine_25}",
                                                       "{UI_Shipyard_Bridge_24}",
                                                       "{UI_Shipyard_Support_68}"};
    return EquipTypeToLanguageKey.at(std::size_t(type));
}
