#pragma once

#include <string>

#include "views/tiles/MineWindow.h"

class LanguageSwitcher;
class UITextHandler;
class WorldBuildingReinforcePlayerItem;
struct ResourceTileInfo;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// An ordinary resource field on the world map: what is left there, who gathers it, and what the player can do about
/// that. Amounts follow the clock.
class MineInfoUI : public MineWindow {
public:
    /// What the window says about a resource, as text keys.
    struct RssTypeString : Engine::Record {
        Engine::Field<EItemType> rssType{this, "rssType"};
        Engine::Field<std::string> typeAmountStr{this, "typeAmountStr"};  ///< before the amount that is left
        Engine::Field<std::string> hintStrKey{this, "hintStrKey"};        ///< what it is good for
    };

    void OnShow() override;

    /// Empty for a type that is not listed.
    std::string GetTypeAmountString(EItemType type) const;

    void OnHintClick();
    void OnHintCloseClick();
    void OnPlayerProfileClick();
    void OnGatherClick();
    void OnCallbackClick();
    void OnShowTroopClick();
    void ShowScoutPanel();

protected:
    void OnTileInfoUpdated(TileInfo& tile) override;
    void OnTroopsChanged() override;
    void ShowAmounts(const ResourceTileInfo& mine, bool force) override;

private:
    enum class Gatherer { Unknown, Nobody, Self, Ally, Other };

    static Gatherer GathererOf(const ResourceTileInfo& mine);
    void ShowActions(Gatherer gatherer);
    const RssTypeString* StringsOf(EItemType type) const;

    Engine::Field<UITextHandler> positionText{this, "positionText"};
    Engine::Field<LanguageSwitcher> rssTypeText{this, "rssTypeText"};
    Engine::Field<UITextHandler> rssAmountText{this, "rssAmountText"};
    Engine::Field<LanguageSwitcher> playerInfoText{this, "playerInfoText"};
    Engine::Field<UITextHandler> weightText{this, "weightText"};  ///< the load of the player's own troop
    Engine::Field<TimeText> timeText{this, "timeText"};
    Engine::Field<Engine::Image> progressbar{this, "progressbar"};
    Engine::Field<Engine::Color> playerColor{this, "playerColor"};
    Engine::Field<Engine::Color> noPlayerColor{this, "noPlayerColor"};
    Engine::Field<Engine::SceneObject> weightRoot{this, "weightRoot"};
    Engine::Field<Engine::SceneObject> timeRoot{this, "timeRoot"};
    Engine::Field<Engine::SceneObject> hintRoot{this, "hintRoot"};
    Engine::Field<LanguageSwitcher> hintText{this, "hintText"};
    Engine::Field<Engine::SceneObject> gatherBtn{this, "gatherBtn"};
    Engine::Field<Engine::SceneObject> playerProfileBtn{this, "playerProfileBtn"};
    Engine::Field<Engine::SceneObject> callbackBtn{this, "callbackBtn"};
    Engine::Field<Engine::SceneObject> scoutBtn{this, "scoutBtn"};
    Engine::Field<Engine::SceneObject> attackBtn{this, "attackBtn"};
    Engine::Field<Engine::SceneObject> troopBtn{this, "troopBtn"};
    Engine::Field<Engine::SceneObject> troopInfoPanel{this, "troopInfoPanel"};
    Engine::Field<WorldBuildingReinforcePlayerItem> playerTroopInfo{this, "playerTroopInfo"};
    Engine::FieldList<RssTypeString> typeStrings{this, "typeStrings"};
    Engine::Field<std::string> noPlayerStr{this, "noPlayerStr"};
    Engine::Field<std::string> battlingStr{this, "battlingStr"};

    bool _isBattling = false;
};
