#pragma once

#include <string>

#include "views/tiles/MineWindow.h"

class GuildText;
class LanguageSwitcher;
class SuperMineGatherItem;
class WorldBuildingReinforcePlayerItem;
struct ResourceTileInfo;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A rich field on the world map, from which members of one alliance gather together: what is left there, who gathers,
/// and what the player can do about that. Amounts follow the clock. While it is restored nobody can do anything.
class SuperMineInfoUI : public MineWindow {
public:
    /// What the window says about a resource, as text keys.
    struct RssTypeString : Engine::Record {
        Engine::Field<EItemType> rssType{this, "rssType"};
        Engine::Field<std::string> typeAmountStr{this, "typeAmountStr"};  ///< before the amount that is left
        Engine::Field<std::string> hintStringKey{this, "hintStringKey"};  ///< what it is good for
    };

    void OnShow() override;

    /// Empty for a type that is not listed.
    std::string GetTypeAmountString(EItemType type) const;

    void OnHintClick();
    void OnHintCloseClick();
    /// Opens the alliance in whose territory the mine lies, or lists them if there are several.
    void OnGuildClick();
    void OnGuildListCloseClick();
    void OnGatherClick();
    void OnCallbackClick();
    void OnShowTroopClick();
    void ShowScoutPanel();

protected:
    void OnTileInfoUpdated(TileInfo& tile) override;
    void OnTroopsChanged() override;
    void ShowAmounts(const ResourceTileInfo& mine, bool force) override;

private:
    /// How the player stands towards the mine.
    enum class Standing { Outside, Open, Gathering, Ally, Rival };

    static Standing StandingTo(const TileInfo& tile, const ResourceTileInfo& mine);
    void ShowActions(Standing standing, bool isRestoring);
    void ShowTerritory(const ResourceTileInfo& mine);
    void FillGuildList(const ResourceTileInfo& mine);
    void ShowGatherers(const ResourceTileInfo& mine, bool isOwn);

    Engine::Field<Engine::Text> positionText{this, "positionText"};
    Engine::Field<LanguageSwitcher> rssTypeText{this, "rssTypeText"};
    Engine::Field<Engine::Text> rssAmountText{this, "rssAmountText"};
    Engine::Field<Engine::Text> taxRateText{this, "taxRateText"};
    Engine::Field<LanguageSwitcher> guildBtnText{this, "guildBtnText"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};  ///< why the player can do nothing
    Engine::Field<Engine::SceneObject> weightRoot{this, "weightRoot", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> weightText{this, "weightText"};  ///< the load of the player's own troop
    Engine::Field<LanguageSwitcher> gathterTitleText{this, "gathterTitleText"};
    Engine::Field<Engine::SceneObject> gahtersRoot{this, "gahtersRoot"};
    Engine::FieldList<SuperMineGatherItem> gatherTexts{this, "gatherTexts"};
    Engine::Field<Engine::SceneObject> noGatherTextRoot{this, "noGatherTextRoot"};
    Engine::Field<Engine::SceneObject> restoringTimeTextRoot{this, "restoringTimeTextRoot"};
    Engine::Field<TimeText> restoringTimeText{this, "restoringTimeText"};
    Engine::Field<Engine::SceneObject> scoutBtnRoot{this, "scoutBtnRoot"};
    Engine::Field<Engine::SceneObject> attackBtnRoot{this, "attackBtnRoot"};
    Engine::Field<Engine::SceneObject> callbackBtnRoot{this, "callbackBtnRoot"};
    Engine::Field<Engine::SceneObject> gatherBtnRoot{this, "gatherBtnRoot"};
    Engine::Field<Engine::SceneObject> troopBtnRoot{this, "troopBtnRoot"};
    Engine::Field<Engine::SceneObject> hintPanelRoot{this, "hintPanelRoot"};
    Engine::Field<Engine::SceneObject> guildListPanelRoot{this, "guildListPanelRoot"};
    Engine::Field<LanguageSwitcher> hintText{this, "hintText"};
    Engine::FieldList<GuildText> guildTexts{this, "guildTexts"};
    Engine::Field<Engine::SceneObject> troopInfoPanel{this, "troopInfoPanel"};
    Engine::Field<WorldBuildingReinforcePlayerItem> playerTroopInfo{this, "playerTroopInfo"};
    Engine::FieldList<RssTypeString> typeStrings{this, "typeStrings"};
    Engine::Field<std::string> noGuildOccupiedStr{this, "noGuildOccupiedStr"};
    Engine::Field<std::string> moreThanOneGuildOccupiedStr{this, "moreThanOneGuildOccupiedStr"};
    Engine::Field<std::string> gatherTileStr{this, "gatherTileStr"};
    Engine::Field<std::string> notInGuildTerritory{this, "notInGuildTerritory"};
    Engine::Field<std::string> isAllianceMine{this, "isAllianceMine"};
};
