#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "alliance/buildings/GuildBuildingListInitData.h"
#include "engine/template/Event.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/Alliance.h"
#include "ui/windows/UIRootHandler.h"

class AmountText;
class GuildBuildingBuildItem;
class LanguageSwitcher;
namespace Engine {
class RectTransform;
}
namespace TableManager {
class WorldBuildingSetting;
}

/// A tab of the window below: a rank of facilities, or one of the wonders.
class TapWrap : public Engine::Component {
public:
    Engine::Field<Engine::Toggle> toggle{this, "toggle"};
    Engine::Field<LanguageSwitcher> text{this, "text"};
    Engine::Field<std::string> facilityStr{this, "facilityStr"};
    Engine::Field<std::string> wonderStr{this, "wonderStr"};
};

/// What the player's alliance can build of one type, and what it costs. It opens with a GuildBuildingListInitData.
/// Facilities go up at once on the base that the data names; for all others the player chooses the place on the map.
class GuildBuildingListUI : public Utility::UI::UIRootHandler {
public:
    struct BuildingTypeItemGroup : Engine::Record {
        Engine::Field<EWorldBuildingType> buildingType{this, "buildingType"};  ///< eSTRATEGIC for all facilities
        Engine::Field<Engine::ToggleGroup> buildingItemToggleGroup{this, "buildingItemToggleGroup",
                                                                   Engine::Unset::StaysEmpty};
        Engine::FieldList<GuildBuildingBuildItem> items{this, "items"};
    };
    struct BuildingTypeStringSetting : Engine::Record {
        Engine::Field<EWorldBuildingType> buildingType{this, "buildingType"};
        Engine::Field<std::string> titleStr{this, "titleStr"};
        Engine::Field<std::string> infoStr{this, "infoStr"};
    };
    struct WonderBuildingTypeStringSetting : Engine::Record {
        Engine::Field<EWorldBuildingType> buildingType{this, "buildingType"};
        Engine::Field<std::string> strKey{this, "strKey"};
    };

    void OnCreated() override;
    void OnShow() override;

    void OnLevelChange();
    void OnItemSelectedChange();

    // They check what the alliance or the player can pay, and say why not.
    void OnBuildClick();
    void OnBuildByGoldClick();
    void OnBuildSpecialClick();

private:
    using Row = TableManager::WorldBuildingSetting;

    void SetUiMode();
    void ShowTabs();
    void HideUi();

    void Refresh();
    void ShowWonder(BuildingTypeItemGroup* group);
    void FillItem(GuildBuildingBuildItem& item, const Row& row);
    /// Keeps the choice while it can be built, or else takes the first that can.
    void SelectItem(BuildingTypeItemGroup* group);
    void RefreshInfoText();
    void RefreshCostTextAndBtnState();

    bool IsWonderMode() const { return _curType == EWorldBuildingType::eWONDER; }
    /// Null, with an error in the log, when there is none.
    BuildingTypeItemGroup* FindGroup();
    static GuildBuildingBuildItem* SelectedItem(BuildingTypeItemGroup* group);
    const BuildingTypeStringSetting* TextsOf(EWorldBuildingType type) const;
    int FirstTabOn() const;  ///< -1 for none

    int CountOfType(EWorldBuildingType type) const;
    int PointCostOf(const Row& row) const;
    int DiagramCost() const;
    bool CanPay(const Row& row) const;
    bool MayBuildTower() const;
    bool MayBuildFacility(const Row& row);
    bool MayBuildWonder(const Row& row) const;
    void Build(const GuildBuildingBuildItem& item, std::optional<int> goldCost = {});

    Engine::Field<Engine::Button> diagramBtn{this, "diagramBtn", &GuildBuildingListUI::OnBuildClick};
    Engine::Field<Engine::Button> pointBtn{this, "pointBtn", &GuildBuildingListUI::OnBuildClick};
    Engine::Field<Engine::Button> goldBtn{this, "goldBtn", &GuildBuildingListUI::OnBuildByGoldClick};
    Engine::Field<Engine::Button> wonderBuildBtn{this, "wonderBuildBtn", &GuildBuildingListUI::OnBuildSpecialClick};
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};
    Engine::Field<AmountText> guildDiagramCostText{this, "guildDiagramCostText"};
    Engine::Field<AmountText> guildPointCostText{this, "guildPointCostText"};
    Engine::Field<AmountText> goldCostText{this, "goldCostText"};
    Engine::FieldList<BuildingTypeItemGroup> itemGroups{this, "itemGroups"};
    Engine::FieldList<TapWrap> tabs{this, "tabs"};
    Engine::Field<Engine::SceneObject> tabRoot{this, "tabRoot"};
    Engine::Field<Engine::RectTransform> tabBg{this, "tabBg", Engine::Unset::StaysEmpty};
    Engine::FieldList<BuildingTypeStringSetting> buildingTypeSettings{this, "buildingTypeSettings"};
    Engine::FieldList<WonderBuildingTypeStringSetting> wonderBuildingTypeSettings{this, "wonderBuildingTypeSettings"};
    // Each shows the controls of its mode and hides all others.
    Engine::Event<> onBaseShow{this, "onBaseShow"};
    Engine::Event<> onTowerShow{this, "onTowerShow"};
    Engine::Event<> onFacilityShow{this, "onFacilityShow"};
    Engine::Event<> onWonderShow{this, "onWonderShow"};

    EWorldBuildingType _curType{};
    std::shared_ptr<GuildBuildingListInitData> _listInitData;
    const Row* _chosen = nullptr;
};
