#pragma once

#include <memory>

#include "engine/ui/Button.h"

class CommonPartView;
class LanguageSwitcher;
class PartInfoBind;
class ShipAttrItem;
class UITextHandler;

/// A pop-up that describes a part, with a button that takes it off its ship. It closes when the player taps anywhere
/// else; that tap still acts on what it meets.
class PartInfoDetail : public Engine::Component,
                       public Engine::SelectHandler,
                       public Engine::DeselectHandler,
                       public Engine::PointerClickHandler {
public:
    /// Opens it. A part without a row leaves it as it is.
    void Show(std::shared_ptr<PartInfoBind> part);
    void Unequip();

    void OnEnabled() override;
    void OnFixedFrame() override;
    void OnPointerClick(Engine::PointerEvent& event) override;
    void OnSelect() override {}
    void OnDeselect() override;

private:
    void SelectItself();
    void ShowAbilities();
    void ShowSkills();

    Engine::Field<Engine::Button> _unequipButton{this, "_unequipButton", &PartInfoDetail::Unequip};
    Engine::Field<LanguageSwitcher> _targetShip{this, "_targetShip"};  ///< the type of ship and the slot
    Engine::Field<CommonPartView> _partView{this, "_partView"};
    Engine::Field<Engine::RectTransform> _layoutRoot{this, "_layoutRoot"};
    Engine::FieldList<ShipAttrItem> _abilityTextArray{this, "_abilityTextArray"};
    Engine::Field<Engine::SceneObject> _skillRoot{this, "_skillRoot"};
    Engine::FieldList<LanguageSwitcher> _skillTextArray{this, "_skillTextArray"};
    Engine::Field<UITextHandler> _power{this, "_power"};

    std::shared_ptr<PartInfoBind> _partInfo;
    bool _isClosing = false;  ///< at the next fixed step
};
