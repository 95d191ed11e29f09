/*
 * Declares a slot whose state hangs on one pointer: it counts as filled while it holds a part. The
 * owner sets it through RefreshView, and learns of a press through OnClick.
 */
#pragma once

#include <memory>

#include "engine/ui/Button.h"
#include "ui/images/LatestSprite.h"

class PartInfoBind;
class PartStateHandler;
class SceneObjectSwitch;
class UITextHandler;

/// A button that shows a ship part, or an empty place for one.
class PartEquipSlot : public Engine::Component {
public:
    // Empty places report a press as well, so a listener must check HasData before it uses
    // PartInfo.
    Engine::Callback<void(PartEquipSlot& slot)> OnClick;

    /// Null for an empty place.
    void RefreshView(std::shared_ptr<PartInfoBind> part, bool isSelected);
    bool HasData() const { return _partInfo != nullptr; }
    const std::shared_ptr<PartInfoBind>& PartInfo() const { return _partInfo; }

private:
    using Objects = Engine::FieldList<Engine::SceneObject>;

    void InvokeClickEvent();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Field<Engine::Button> _button{this, "_button", &PartEquipSlot::InvokeClickEvent};
    Engine::Field<Engine::Image> _icon{this, "_icon"};
    Engine::Field<SceneObjectSwitch> _qualitySwitcher{this, "_qualitySwitcher"};
    Engine::Field<UITextHandler> _level{this, "_level"};
    // May stay unset, so it needs a check before each use.
    Engine::Field<PartStateHandler> stateHandler{this, "stateHandler", Optional};
    Objects _showOnHasData{this, "_showOnHasData"};
    Objects _showOnNoData{this, "_showOnNoData"};
    Objects _showOnSelected{this, "_showOnSelected"};
    // For a part whose Read is false; an empty place hides them.
    Objects _showOnNew{this, "_showOnNew"};

    std::shared_ptr<PartInfoBind> _partInfo;
    LatestSprite _picture;
};
