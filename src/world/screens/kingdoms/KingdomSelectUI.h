#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>

#include "engine/template/Template.h"
#include "protocol/messages/Forward.h"
#include "ui/windows/UIRootHandler.h"

class AmountText;
class IconLoader;
class ItemInfoBind;
class KingdomSelectUIController;
class LanguageSwitcher;
namespace Engine {
class Button;
class InputField;
class Text;
}  // namespace Engine

/// The kingdoms on their planets. Beside them stands what a newcomer needs to move to the one that he taps.
///
/// Opened with the server's list of kingdoms. A number that the player types leads him from planet to planet, one page
/// after the other.
class KingdomSelectUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    void OnGoToClick();
    void OnGoLeftClick();
    void OnGoRightClick();
    void OnUseClick();

    // What the player needs to move, in the order of the rows.
    bool CheckPlayerLevel();
    bool CheckItemAmount();
    bool CheckTroopAmount();
    bool CheckBattleFury();
    bool CheckJoinGuild();
    bool AllPass() const { return _levelPass && _itemPass && _troopPass && _furyPass && _guildPass; }

protected:
    void OnDestroyFromBase() override;

private:
    using List = Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE;
    using Info = std::shared_ptr<Wire::SeaArea>;
    using Listener = Counted<EventListener>;
    using Check = bool (KingdomSelectUI::*)();
    enum Condition : std::size_t { Level, Item, Troops, Fury, Alliance };

    void MakeController();
    void OnPageChangeStart();
    void OnPageChangeEnd();
    void OnCameraMoveStart();
    void OnCameraMoveEnd();
    void ShowRange();
    /// So that there are planets to see from afar.
    bool HasManyPages() const;
    /// One page closer, the shorter way round.
    void GotoTargetPage();

    void OnKindomClick(const Info& info);
    void FollowConditions();
    void StopFollowing();
    void CheckRow(std::size_t row);
    void ShowItem();

    Engine::Field<Engine::SceneObject> goToPanelRoot{this, "goToPanelRoot"};
    Engine::Field<Engine::InputField> goToInputField{this, "goToInputField"};
    Engine::Field<Engine::SceneObject> rangePanelRoot{this, "rangePanelRoot"};
    Engine::Field<Engine::Text> rangeText{this, "rangeText"};
    Engine::Field<Engine::SceneObject> scaleHint{this, "scaleHint"};
    Engine::Field<Engine::SceneObject> migratePanelRoot{this, "migratePanelRoot"};
    Engine::FieldList<LanguageSwitcher> conditionTexts{this, "conditionTexts"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};
    Engine::Field<IconLoader> itemIcon{this, "itemIcon"};
    Engine::Field<LanguageSwitcher> itemName{this, "itemName"};
    Engine::Field<AmountText> itemAmount{this, "itemAmount"};
    Engine::Field<Engine::SceneObject> useBtnRoot{this, "useBtnRoot"};
    Engine::Field<Engine::Button> useBtn{this, "useBtn"};
    Engine::FieldList<std::string> conditionStrs{this, "conditionStrs"};
    Engine::Field<std::string> infoStr{this, "infoStr"};
    Engine::Field<std::shared_ptr<Engine::Template>> controllerTemplate{this, "controllerTemplate"};
    Engine::Field<Engine::Color> passColor{this, "passColor"};
    Engine::Field<Engine::Color> denyColor{this, "denyColor"};

    Engine::Ref<KingdomSelectUIController> _controller;
    std::shared_ptr<List> _kindomListInfo;
    bool _isMoving = false;
    // Where the player is on his way to.
    std::optional<int> _targetPageIndex, _targetKingdomId;
    std::shared_ptr<ItemInfoBind> _itemInfo;
    Info _selectedInfo;
    Listener _levelListener, _itemListener, _troopAddListener, _troopModifyListener, _troopRemoveListener,
        _capitalBuffEvent, _joinGuildListener, _leaveGuildListener;
    bool _levelPass = false, _itemPass = false, _troopPass = false, _furyPass = false, _guildPass = false;
};
