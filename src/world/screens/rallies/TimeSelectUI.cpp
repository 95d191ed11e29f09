/*
 * Lets the player pick one of four gathering times for a rally and takes the choice on to the
 * fleet window. OnShow copies the target from the init data and labels the choices; OnConfirm
 * reads the toggles and passes on target, seconds and the largest rally size.
 */
#include "world/screens/rallies/TimeSelectUI.h"

#include "app/CommonNames.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tables/GameSources.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetInitData.h"

ENGINE_COMPONENT(TimeSelectUI);

namespace {

// Entry i belongs to both TimeTexts[i] and Toggles[i], so the order must match the layout. The
// last one gives 8 * 3600 = 28800 seconds and a text with the number 8.
struct GatheringTime {
    std::int32_t seconds;
    const char* text;
    std::int32_t number;  ///< in the text
};
constexpr GatheringTime GatheringTimes[TimeSelectUI::TimeCount] = {{5 * 60, "{UI_CommandCenter_Info_40}", 5},
                                                                   {10 * 60, "{UI_CommandCenter_Info_40}", 10},
                                                                   {1 * 3600, "{UI_CommandCenter_Info_41}", 1},
                                                                   {8 * 3600, "{UI_CommandCenter_Info_41}", 8}};

/// The player's attribute with the size of the largest rally.
constexpr int MaxRallySizeAttribute = 4200;

// Gives 0 when no source of attributes is set or when it has no value.
std::int32_t MaxRallySize() {
    const auto& ask = Engine::Service<TableManager::GameSources>().attributeValue;
    return ask ? ask(MaxRallySizeAttribute).value_or(0) : 0;
}

}  // namespace

void TimeSelectUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto& target = Engine::TakeData<TimeInitData>(InitData());
    _areaObjID = target.AreaObjID;
    _x = target.Coordinate.x;
    _y = target.Coordinate.y;
    _size = target.Size;
    Coordinate->Init(target.Coordinate, target.Size);
    for (std::size_t i = 0; i < TimeCount; ++i)
        TimeTexts[i]->SetStringKey(GatheringTimes[i].text, {GatheringTimes[i].number});
}

void TimeSelectUI::OnConfirm() {
    HOTFIX(OnConfirm);
    DestroyUI();
    std::size_t chosen = 0;
    while (chosen < TimeCount && !Toggles[chosen]->IsOn()) ++chosen;
    // The first toggle that is on wins; with none on, chosen has run up to TimeCount and the time
    // is 0.
    const std::int32_t seconds = chosen < TimeCount ? GatheringTimes[chosen].seconds : 0;
    UIManager::Instance()->Show(UIName::FleetUI, std::make_shared<Utility::UI::FleetCreateRallyInitData>(
                                                     _areaObjID, _x, _y, _size, seconds, MaxRallySize()));
}
