#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"
#include "world/WorldTypes.h"

namespace Engine {
class Button;
class InputField;
class Slider;
class Toggle;
}  // namespace Engine
class LanguageSwitcher;
class ListScrollRect;
class TileInfo;
class WorldMapSearchInfo;
class WorldMapSearchItem;
class WorldMapSearchTitleItem;
enum class EAreaSearchType : std::int32_t;

/// Finds mines, aliens and strategic bases around what the world camera looks at, those nearest to the player's port
/// first. The window stays open while the camera goes to one of them.
///
/// The kind and the level of the last search are kept on the device.
class WorldMapSearchUI : public Utility::UI::UIRootHandler {
public:
    // Keys of the stored settings.
    static constexpr std::string_view LastWorldMapSearchKey = "LastWorldMapSearchKey";  ///< of the level
    static constexpr std::string_view LastWorldMapSearchType = "LastWorldMapSearchType";

    void OnShow() override;
    void OnReloaded() override { Refresh(); }

    void OnToggleValueChange(bool value);
    // A new level counts from the next OnRefreshClick on.
    void OnLevelSliderValueChange(float value);
    void OnLevelInputValueChange(const std::string& value);
    void OnMinusClick();
    void OnPlusClick();
    void OnRefreshClick();
    /// The camera comes to rest on the result to which the player went last.
    void OnCloseClick();

    /// Takes the camera to a result of so many tiles.
    void OnGotoClick(const WorldMapPosition& position, int areaSize);

    /// Searches anew. An answer to an earlier search no longer counts.
    void Refresh();

private:
    using Tiles = std::vector<TileInfo*>;

    template <class Info>
    struct Target {
        WorldMapPosition position;
        Info info;
    };
    template <class Info>
    using ShowTarget = void (WorldMapSearchItem::*)(const WorldMapPosition&, const Info&);

    /// In the order of the kinds, of which the first is food.
    std::array<Engine::Toggle*, 6> Toggles() const;
    void EnableLevel();
    void ShowLevel(int level);
    int ChosenLevel() const;

    Engine::Routine DoRefresh();
    // What is known now becomes the rows of the list: tiles of the map, or an answer of the server.
    void ConvertCacheInfo(EAreaSearchType type, const Tiles& cache, const Tiles& cache2);
    void ConvertServerInfo(const WorldMapSearchInfo& searchInfo);
    /// Without a title the results stand alone. None of it is seen without results.
    template <class Info>
    void AddTargets(const std::string& title, std::vector<Target<Info>> targets, ShowTarget<Info> show);
    void RefreshList();

    Engine::Field<Engine::Toggle> foodResToggle{this, "foodResToggle"};
    Engine::Field<Engine::Toggle> metalResToggle{this, "metalResToggle"};
    Engine::Field<Engine::Toggle> oilResToggle{this, "oilResToggle"};
    Engine::Field<Engine::Toggle> uraniumResToggle{this, "uraniumResToggle"};
    Engine::Field<Engine::Toggle> alienToggle{this, "alienToggle"};
    Engine::Field<Engine::Toggle> spaceToggle{this, "spaceToggle"};
    Engine::Field<Engine::Slider> levelSlider{this, "levelSlider"};
    Engine::Field<Engine::InputField> inputField{this, "inputField"};
    Engine::Field<Engine::Button> plusButton{this, "plusButton"};
    Engine::Field<Engine::Button> minusButton{this, "minusButton"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};
    Engine::Field<std::string> infoStr{this, "infoStr"};  ///< gets the level
    Engine::Field<Engine::SceneObject> noContentHint{this, "noContentHint"};
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<WorldMapSearchTitleItem> titleTemplate{this, "titleTemplate"};
    Engine::Field<WorldMapSearchItem> itemTemplate{this, "itemTemplate"};
    // The headings over ordinary and rich mines, small and large bases.
    Engine::Field<std::string> rssTitleStr{this, "rssTitleStr"};
    Engine::Field<std::string> superRssTitleStr{this, "superRssTitleStr"};
    Engine::Field<std::string> spaceTitleStr{this, "spaceTitleStr"};
    Engine::Field<std::string> bigSpaceTitleStr{this, "bigSpaceTitleStr"};

    RecordRows _results{list};
    Engine::RoutineHandle _refreshing;
    EAreaSearchType _currentType{};
    int _curLevel = 1;
    WorldMapPosition _home;  ///< when the search began
    // Where the player went last. No tiles: nowhere since the window opened.
    WorldMapPosition _position;
    int _areaSize = 0;
};
