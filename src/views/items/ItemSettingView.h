#pragma once

#include <memory>
#include <string>

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/LatestSprite.h"
#include "ui/images/PictureEvents.h"

class ColorSwitcher;
class SceneObjectSwitch;
namespace Engine {
class RectTransform;
}
namespace TableManager {
class ItemSetting;
}

/// Shows a row of the item table. It only raises events and sets switches, of which a template binds those that it has
/// room for; content/Kit/Items.parts has the usual forms.
class ItemSettingView : public BaseComponent {
public:
    NESTED_NAMED_ENUM(IconType, IconResource = 0, IconResource2 = 1);
    /// Takes the item's id and the place that a hint may point at.
    using ClickCallback = Engine::Callback<void(int id, Engine::RectTransform* target)>;

    ClickCallback onClick;
    int id = 0;
    std::string itemName;

    virtual void Show();
    virtual void Hide();
    /// Without a row it hides. `forceUse` offers the use of an item that the table does not.
    virtual void InitView(const TableManager::ItemSetting* setting, bool forceUse);
    /// Keeps the icon.
    virtual void Clear();
    virtual void OnClick();

    void SetName(const std::string& name);
    void SetDesc(const std::string& desc);
    void SetQuality(int quality);
    /// The short text on the icon.
    void SetIconSubInfo(const std::string& subInfo);
    void SetTypeName(const std::string& typeName);
    void SetAvailableUse(bool canUse);
    void SetAvailablePreview(int state);
    // Of these two the last call counts, also when the icon of an earlier one arrives later.
    void LoadImage(const std::string& path);
    /// The icon keeps its height and takes the picture's shape.
    void SetIcon(std::shared_ptr<Engine::Sprite> sprite);

protected:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;

private:
    void FitIcon(const Engine::Sprite* sprite);

    Engine::Field<IconType> iconType{this, "iconType"};
    Engine::Field<Engine::Image> iconImage{this, "iconImage", Optional};
    SpriteInvokeEvent iconImageDisplay{this, "iconImageDisplay"};
    StringInvokeEvent nameDisplay{this, "nameDisplay"};
    StringInvokeEvent descDisplay{this, "descDisplay"};
    StringInvokeEvent itemTypeDisplay{this, "itemTypeDisplay"};
    IntInvokeEvent itemTypeSwitch{this, "itemTypeSwitch"};  ///< 1 when there is a label of the type
    StringInvokeEvent iconSubInfo{this, "iconSubInfo"};
    BoolInvokeEvent iconSubInfoDisplay{this, "iconSubInfoDisplay"};
    BoolInvokeEvent puzzleDisplay{this, "puzzleDisplay"};  ///< it is a captain's medal
    Engine::Field<ColorSwitcher> qualityColorSwitch{this, "qualityColorSwitch", Optional};
    Engine::Field<SceneObjectSwitch> qualityObjSwitch{this, "qualityObjSwitch", Optional};
    IntInvokeEvent qualityDisplay{this, "qualityDisplay"};
    BoolInvokeEvent canUseButtonDisplay{this, "canUseButtonDisplay"};
    Engine::Field<SceneObjectSwitch> availablePreviewSwitch{this, "availablePreviewSwitch", Optional};
    BoolInvokeEvent availablePreviewEvent{this, "availablePreviewEvent"};
    /// What a tap reports in place of the view's own rectangle.
    Engine::Field<Engine::RectTransform> targetRectTransform{this, "targetRectTransform", Optional};

    Engine::Ref<Engine::RectTransform> _iconRectTransform;
    float _defaultIconLeft = 0, _defaultIconRight = 0;
    LatestSprite _icon;
};
