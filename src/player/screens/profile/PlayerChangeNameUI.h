#pragma once

#include <memory>
#include <string>

#include "protocol/messages/Forward.h"
#include "ui/windows/UIRootHandler.h"

class ItemInfoBind;
class ItemInfoBindView;
class LanguageSwitcher;
class SceneObjectSwitch;
enum class EErrorCode : std::int32_t;
struct ChangeNameInitData;

namespace Engine {
class Button;
class InputField;
class Text;
}  // namespace Engine

/// Renames the player or his alliance with an item, which he buys if he has none. It opens with a ChangeNameInitData,
/// and closes once the server has agreed.
class PlayerChangeNameUI : public Utility::UI::UIRootHandler {
public:
    enum class ChangeNameState { None = 0, Item = 1, Gold = 2 };
    enum class LimitCondition { Normal = 0, Empty = 1, Duplicate = 2, TooShort = 3 };

    void OnStart() override;
    void OnShow() override;
    void OnReloaded() override;

    /// Counts UTF-16 units, as the server does.
    LimitCondition CheckLimitCondition(const std::string& text) const;
    void DisplayLimitView(LimitCondition condition);
    void OnInputChanged(const std::string& text);
    void OnInputEndEdit(const std::string& text);
    void OnClickUseItem();
    void OnClickUseGold();

private:
    void ShowPrice();
    /// The typed name for the item's use. Null when it must not be sent; a hint tells of a forbidden one.
    std::shared_ptr<Wire::Parameters> CheckedName();
    void OnItemResult(int itemId, EErrorCode result);

    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};  ///< by ChangeNameState
    Engine::Field<LanguageSwitcher> RemainderText{this, "RemainderText"};
    Engine::Field<Engine::InputField> NameInput{this, "NameInput"};
    Engine::Field<LanguageSwitcher> LimitHintText{this, "LimitHintText"};
    Engine::Field<Engine::Text> GoldAmount{this, "GoldAmount"};
    Engine::Field<ItemInfoBindView> ItemIcon{this, "ItemIcon"};
    Engine::Field<Engine::Button> UseGoldButton{this, "UseGoldButton"};
    Engine::Field<Engine::Button> UseItemButton{this, "UseItemButton"};

    std::shared_ptr<const ChangeNameInitData> _initData;
    std::shared_ptr<ItemInfoBind> _changeNameItem;  ///< null when the table has none
    int _goldAmount = 0;
    std::string _wantedName;  ///< the last that was to be sent
    ChangeNameState _state = ChangeNameState::Gold;
    bool _namePassed = true;
};
