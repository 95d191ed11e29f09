#pragma once

#include <memory>
#include <string>

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Button;
class RectTransform;
class Toggle;
}  // namespace Engine
namespace TableManager {
class ItemSetting;
}
class LanguageSwitcher;
class MineIconWithAmountText;
class PowerTowerInfo;
class PowerTowerSettingItem;
enum class EPowerStoneTransType;

/// The panel in which a power tower is broken down into stones, and stones are changed into those of the next quality
/// or the one below. It lies hidden in the windows that lead to it.
class PowerTowerSubPanel : public BaseComponent {
public:
    NESTED_NAMED_ENUM(ShowType, DecomposeTower = 0, SymnthesisStone = 1, DecomposeStone = 2);

    void ShowDemolish(std::shared_ptr<PowerTowerInfo> tower);
    void ShowTransform(const TableManager::ItemSetting& stone);
    /// A stone with those of the quality below and above it, each null where there is none.
    void ShowTransform(const TableManager::ItemSetting* below, const TableManager::ItemSetting* stone,
                       const TableManager::ItemSetting* above);
    void Hide();

    void OnToggleValueChanged(bool isOn);
    void OnLeftClick();
    void OnRightClick();
    /// Explains the stone that lacks, and where it comes from.
    void OnItemClick();
    void OnFrame() override;

private:
    void Refresh();
    void RefreshTower();
    void RefreshStones();
    /// Keeps the buttons in step with the player's stones.
    void RefreshStock();
    /// Of the stone that is changed.
    int Owned() const;
    void Transform(EPowerStoneTransType type, int amount);

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<LanguageSwitcher> contentText{this, "contentText"};
    Engine::Field<Engine::SceneObject> toggleRoot{this, "toggleRoot"};
    Engine::Field<Engine::Toggle> symnthesisToggle{this, "symnthesisToggle"};
    Engine::Field<Engine::Toggle> decomposeToggle{this, "decomposeToggle"};
    Engine::Field<Engine::RectTransform> arrowRootRtf{this, "arrowRootRtf"};
    Engine::Field<PowerTowerSettingItem> leftTowerItem{this, "leftTowerItem"};
    Engine::Field<MineIconWithAmountText> leftItem{this, "leftItem"};
    Engine::Field<MineIconWithAmountText> rightItem{this, "rightItem"};
    Engine::Field<Engine::Button> leftItemBtn{this, "leftItemBtn"};
    Engine::Field<Engine::Button> rightItemBtn{this, "rightItemBtn"};
    Engine::Field<Engine::Button> closeBtn{this, "closeBtn"};
    Engine::Field<Engine::Button> leftBtn{this, "leftBtn"};
    Engine::Field<Engine::Button> leftBtn2{this, "leftBtn2"};
    Engine::Field<Engine::Button> rightBtn{this, "rightBtn"};
    Engine::Field<Engine::SceneObject> leftHint{this, "leftHint"};
    Engine::Field<Engine::SceneObject> rightHint{this, "rightHint"};
    Engine::Field<LanguageSwitcher> leftBtnText{this, "leftBtnText"};
    Engine::Field<LanguageSwitcher> leftBtnText2{this, "leftBtnText2"};
    Engine::Field<LanguageSwitcher> rightBtnText{this, "rightBtnText"};
    // Text keys of titles and buttons.
    Engine::Field<std::string> cancelStr{this, "cancelStr"};
    Engine::Field<std::string> confirmStr{this, "confirmStr"};
    Engine::Field<std::string> sysmnthesisStr{this, "sysmnthesisStr"};
    Engine::Field<std::string> sysmnthesisAllStr{this, "sysmnthesisAllStr"};
    Engine::Field<std::string> decomposeStr{this, "decomposeStr"};
    Engine::Field<std::string> decomposeAllStr{this, "decomposeAllStr"};
    Engine::Field<std::string> transformTitleStr{this, "transformTitleStr"};
    Engine::Field<std::string> demolishTitleStr{this, "demolishTitleStr"};

    ShowType _currentShowType = ShowType::DecomposeTower;
    std::shared_ptr<PowerTowerInfo> _powerTowerInfo;
    // Null for a tower.
    const TableManager::ItemSetting* _currentItemSetting = nullptr;
    const TableManager::ItemSetting* _lowerItemSetting = nullptr;
    const TableManager::ItemSetting* _higherItemSetting = nullptr;
};
