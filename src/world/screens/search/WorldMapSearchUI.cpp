/*
 * Runs the search window: a kind chosen by toggle and a level chosen by slider or text become a
 * search around the point the camera looks at. Changing the kind searches at once, while a new
 * level waits for OnRefreshClick. Refresh replaces a search that is still running with DoRefresh,
 * which turns map tiles or a server answer into targets. AddTargets drops unknown ones, sorts the
 * rest by distance from _home and queues them as rows, and RefreshList then shows them. The last
 * result visited is kept in _position and _areaSize until the window closes.
 */
#include "world/screens/search/WorldMapSearchUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "core/types/ToInteger.h"
#include "engine/device/StoredSettings.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/WorldMapEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/map/TileInfo.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/screens/search/WorldMapSearchItem.h"
#include "world/screens/search/WorldMapSearchTitleItem.h"
#include "world/sync/WorldMapSystem.h"
#include "world/sync/WorldMapSystemEvents.h"

ENGINE_COMPONENT(WorldMapSearchUI);

namespace {

// Compares by enum order, so the mine kinds must stay together between eFOOD and eURANIUM.
bool IsMineSearch(EAreaSearchType type) {
    return type >= EAreaSearchType::eFOOD && type <= EAreaSearchType::eURANIUM;
}

// Without its rows of the tables a result cannot be shown.
bool IsKnown(const ResourceTileInfo& info) {
    return info.Setting();
}
bool IsKnown(const AlienTileInfo& info) {
    return info.Setting;
}
// A base needs both rows, since either one may be missing on its own.
bool IsKnown(const GuildBuildingTileInfo& info) {
    return info.SpaceSetting && info.BuildingSetting;
}

// The member pointer infoOf picks which view of a tile is read, so one loop serves mines, aliens
// and bases. The tile pointers are followed unchecked and must not be null.
template <class Target, class Info>
std::vector<Target> TargetsOn(const std::vector<TileInfo*>& tiles, Info (TileInfo::*infoOf)() const) {
    std::vector<Target> targets;
    for (const TileInfo* const tile : tiles) targets.push_back({{tile->X(), tile->Y()}, (tile->*infoOf)()});
    return targets;
}

// Converts each notice into the info type of the target. The try block sits inside the loop, so a
// notice whose conversion throws is logged and left out while the others still become targets.
template <class Target, class Notices>
std::vector<Target> TargetsIn(const Notices& notices) {
    std::vector<Target> targets;
    for (const auto& notice : notices) try {
            targets.push_back({{notice->positionX, notice->positionY}, decltype(Target::info)(*notice)});
        } catch (const std::exception& error) {
            Debug::LogError(std::string("A result of the search makes no sense: ") + error.what(), LogTagEx::UI);
        }
    return targets;
}

}  // namespace

// The position in this array plus eFOOD is the kind, and both OnShow and OnToggleValueChange count
// on it. A reordered entry would make a toggle search for the wrong kind.
std::array<Engine::Toggle*, 6> WorldMapSearchUI::Toggles() const {
    return {foodResToggle, metalResToggle, oilResToggle, uraniumResToggle, alienToggle, spaceToggle};
}

void WorldMapSearchUI::OnShow() {
    HOTFIX(OnShow);
    using enum EAreaSearchType;
    UIRootHandler::OnShow();
    // Forgets the result visited last time, so that closing without a new visit leaves the camera
    // alone.
    _areaSize = 0;
    const auto& settings = Engine::Service<Engine::StoredSettings>();
    _curLevel = settings.Integer(LastWorldMapSearchKey, _curLevel);
    levelSlider->SetValue(float(_curLevel));
    _currentType = EAreaSearchType(settings.Integer(LastWorldMapSearchType, int(eFOOD)));
    // The stored number may lie outside the kinds that have a toggle. It is put right before it
    // serves as an index into Toggles() below.
    if (_currentType < eFOOD || _currentType > eSTRATEGIC_BASE) _currentType = eFOOD;
    EnableLevel();
    // _currentType is already set here, so if the toggle reports the change, OnToggleValueChange
    // finds the same kind and starts no search of its own.
    Toggles()[std::size_t(_currentType) - std::size_t(eFOOD)]->SetOn(true);
    Refresh();
    // Shown directly, so the label is right even if setting the slider reported no change.
    ShowLevel(_curLevel);
}

void WorldMapSearchUI::OnToggleValueChange(bool value) {
    HOTFIX(OnToggleValueChange, value);
    using enum EAreaSearchType;
    // A toggle going off is ignored; the one going on does the work.
    if (!value) return;
    const auto toggles = Toggles();
    const auto chosen = std::ranges::find_if(toggles, &Engine::Toggle::IsOn);
    // The index becomes a kind: with oilResToggle on, the index is 2 and the kind eFOOD + 2. With
    // no toggle on, the kind is eUNKNOWN.
    const auto type = chosen == toggles.end() ? eUNKNOWN : EAreaSearchType(chosen - toggles.begin() + int(eFOOD));
    if (type == _currentType) return;
    _currentType = type;
    auto& settings = Engine::Service<Engine::StoredSettings>();
    settings.Set(LastWorldMapSearchType, int(type));
    settings.Save();
    EnableLevel();
    Refresh();
}

// The level.

void WorldMapSearchUI::EnableLevel() {
    // Bases are searched without a choice of level, so its controls are locked for them. The kind
    // must therefore be set before this is called.
    HOTFIX(EnableLevel);
    for (Engine::Selectable* const control :
         std::initializer_list<Engine::Selectable*>{levelSlider, inputField, plusButton, minusButton})
        control->SetInteractable(_currentType != EAreaSearchType::eSTRATEGIC_BASE);
}

void WorldMapSearchUI::ShowLevel(int level) {
    HOTFIX(ShowLevel, level);
    infoText->SetStringKey(infoStr.Get(), {LocalizationManager::LevelString(level)});
}

// Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4. The slider handler rounds the same
// way, so text, label and search agree on the level.
int WorldMapSearchUI::ChosenLevel() const {
    HOTFIX(ChosenLevel);
    return Core::RoundHalfToEven(levelSlider->Value());
}

// Writing the text may call OnLevelInputValueChange in turn. That finds the level equal to
// ChosenLevel() and returns, which ends the circle between slider and text.
void WorldMapSearchUI::OnLevelSliderValueChange(float value) {
    HOTFIX(OnLevelSliderValueChange, value);
    const int level = Core::RoundHalfToEven(value);
    inputField->SetText(std::to_string(level));
    ShowLevel(level);
}

void WorldMapSearchUI::OnLevelInputValueChange(const std::string& value) {
    HOTFIX(OnLevelInputValueChange, value);
    const auto level = Core::ParseInteger<int>(value);
    // Text that is not a number, such as an empty field during typing, leaves the slider as it
    // was.
    if (!level || *level == ChosenLevel()) return;
    levelSlider->SetValue(float(*level));
    // Reads the level back from the slider, so the label shows what the slider holds even if that
    // differs from the number typed.
    ShowLevel(ChosenLevel());
}

// Moves only the slider; text and label follow through OnLevelSliderValueChange.
void WorldMapSearchUI::OnMinusClick() {
    HOTFIX(OnMinusClick);
    levelSlider->SetValue(levelSlider->Value() - 1);
}

void WorldMapSearchUI::OnPlusClick() {
    HOTFIX(OnPlusClick);
    levelSlider->SetValue(levelSlider->Value() + 1);
}

void WorldMapSearchUI::OnRefreshClick() {
    HOTFIX(OnRefreshClick);
    _curLevel = ChosenLevel();
    // The field may still hold text that was never accepted as a level, so it is overwritten with
    // the level that is searched.
    inputField->SetText(std::to_string(_curLevel));
    auto& settings = Engine::Service<Engine::StoredSettings>();
    settings.Set(LastWorldMapSearchKey, _curLevel);
    settings.Save();
    Refresh();
}

// The search.

void WorldMapSearchUI::Refresh() {
    HOTFIX(Refresh);
    // Distances are measured from here for the whole search. Without a player system the earlier
    // position stays.
    if (const auto* const player = GetSubsystem<PlayerSystem>()) _home = player->PlayerPosition().Value();
    // Stopped first, or the older search could still fill the list after the newer one.
    _refreshing.Stop();
    _refreshing = StartTask(DoRefresh());
}

Engine::Routine WorldMapSearchUI::DoRefresh() {
    HOTFIX_ROUTINE(DoRefresh);
    const auto cameras = GetRuntime().GetScenes().FindAll<WorldMapCameraController>();
    auto* const map = GetSubsystem<WorldMapSystem>();
    // Leaves the list as it is when there is no camera, map or player to search with.
    if (cameras.empty() || !map || !GetSubsystem<PlayerSystem>()) co_return;
    const WorldMapPosition centre =
        WorldSceneUtility::Vector3ToWorldMapIndex(cameras.front()->CameraForwardHitSeaLevelPosition());
    Tiles usual, large;
    const auto request = map->RequestTileSearch(_currentType, _curLevel, centre.x, centre.y, usual, large);
    // No request means there is nothing to wait for, and the tiles collected in usual and large
    // are the result.
    if (!request) {
        ConvertCacheInfo(_currentType, usual, large);
        RefreshList();
        co_return;
    }
    // What is remembered may be of another level; a server need not repeat it.
    if (const auto known = request->Info()->Info; known && (!known->level.Specified() || known->level == _curLevel))
        ConvertServerInfo(*request->Info());
    // Shows what is already remembered while the answer is on its way. The hint for an empty list
    // may therefore appear before the answer does.
    RefreshList();
    co_await request;
    // Info() is read again after the wait instead of reusing known, which was taken before the
    // answer.
    ConvertServerInfo(*request->Info());
    RefreshList();
}

void WorldMapSearchUI::RefreshList() {
    HOTFIX(RefreshList);
    // The rows are brought up to date before they are counted, as the count decides whether the
    // hint shows.
    _results.Update();
    noContentHint->SetActive(_results.Count() == 0);
}

// The results.

void WorldMapSearchUI::ConvertCacheInfo(EAreaSearchType type, const Tiles& cache, const Tiles& cache2) {
    HOTFIX(ConvertCacheInfo, type, cache, cache2);
    using enum EAreaSearchType;
    // Info is deduced from both member pointers, so a reader of tiles and a row method for
    // different kinds of info do not compile together.
    const auto add = [&]<class Info>(const std::string& title, const Tiles& tiles, Info (TileInfo::*infoOf)() const,
                                     ShowTarget<Info> show) {
        AddTargets(title, TargetsOn<Target<Info>>(tiles, infoOf), show);
    };
    if (IsMineSearch(type)) {
        add(rssTitleStr, cache, &TileInfo::ResourceTileInfo, &WorldMapSearchItem::SetResourceInfo);
        add(superRssTitleStr, cache2, &TileInfo::ResourceTileInfo, &WorldMapSearchItem::SetResourceInfo);
    } else if (type == eALIEN) {
        // The empty title makes AddTargets leave out the heading.
        add({}, cache, &TileInfo::AlienTileInfo, &WorldMapSearchItem::SetAlienInfo);
    } else if (type == eSTRATEGIC_BASE) {
        add(spaceTitleStr, cache, &TileInfo::GuildBuildingTileInfo, &WorldMapSearchItem::SetSpaceInfo);
        add(bigSpaceTitleStr, cache2, &TileInfo::GuildBuildingTileInfo, &WorldMapSearchItem::SetSpaceInfo);
    }
}

void WorldMapSearchUI::ConvertServerInfo(const WorldMapSearchInfo& searchInfo) {
    HOTFIX(ConvertServerInfo, searchInfo);
    using enum EAreaSearchType;
    // With no answer, nothing is added.
    if (!searchInfo.Info) return;
    const Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE& answer = *searchInfo.Info;
    // The kind comes from the search itself, not from _currentType, so the lists that are read fit
    // the question that was asked.
    const EAreaSearchType type = searchInfo.Type();
    // Here the parameter of the row method alone decides which info type the notices are converted
    // to.
    const auto add = [&]<class Info>(const std::string& title, const auto& notices, ShowTarget<Info> show) {
        AddTargets(title, TargetsIn<Target<Info>>(notices), show);
    };
    if (IsMineSearch(type)) {
        add(rssTitleStr, answer.resourceTileList, &WorldMapSearchItem::SetResourceInfo);
        add(superRssTitleStr, answer.superResourceTileList, &WorldMapSearchItem::SetResourceInfo);
    } else if (type == eALIEN) {
        add({}, answer.alienList, &WorldMapSearchItem::SetAlienInfo);
    } else if (type == eSTRATEGIC_BASE) {
        add(spaceTitleStr, answer.strategicBaseList, &WorldMapSearchItem::SetSpaceInfo);
        add(bigSpaceTitleStr, answer.bigStrategicBaseList, &WorldMapSearchItem::SetSpaceInfo);
    }
}

// Filtering comes before the test for emptiness, so a group whose results are all unknown gets no
// heading either.
template <class Info>
void WorldMapSearchUI::AddTargets(const std::string& title, std::vector<Target<Info>> targets, ShowTarget<Info> show) {
    std::erase_if(targets, [](const Target<Info>& target) { return !IsKnown(target.info); });
    if (targets.empty()) return;
    // Squared distance gives the same order as distance without a root. From a home at (10, 10), a
    // target at (13, 14) scores 9 + 16 = 25 and comes before one at (10, 16) with 36. Equal scores
    // keep the order in which they arrived.
    std::ranges::stable_sort(targets, {}, [this](const Target<Info>& target) {
        const double dx = double(target.position.x) - _home.x, dy = double(target.position.y) - _home.y;
        return dx * dx + dy * dy;
    });
    // The title is captured by value, so filling the row does not depend on the caller's string.
    if (!title.empty()) _results.Add(*titleTemplate, [title](WorldMapSearchTitleItem& row) { row.SetTitle(title); });
    _results.Add(*itemTemplate, std::move(targets), [show](WorldMapSearchItem& row, const Target<Info>& target) {
        (row.*show)(target.position, target.info);
    });
}

// The camera.

void WorldMapSearchUI::OnGotoClick(const WorldMapPosition& position, int areaSize) {
    HOTFIX(OnGotoClick, position, areaSize);
    // Kept for OnCloseClick, which takes a size above 0 as the sign that a result was visited.
    _position = position;
    _areaSize = areaSize;
    SendEvent(MoveWorldCameraToPositionLeft::Allocate(position, areaSize));
    SendEvent(ShowOceanClickEffectEvent::Allocate(position.x, position.y, areaSize));
}

void WorldMapSearchUI::OnCloseClick() {
    HOTFIX(OnCloseClick);
    Hide();
    // Still 0 if no result was visited since OnShow; the camera then gets no order.
    if (_areaSize > 0) SendEvent(MoveWorldCameraToEvent::Allocate(_position, _areaSize, true));
}
