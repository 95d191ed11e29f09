#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class IconLoader;
class ItemInfoBind;
class LanguageSwitcher;
class ResourceUseUI;
namespace Engine {
class Button;
class Image;
class Text;
}  // namespace Engine

/// One card for the resource window, with a button to use it or to buy and use it.
class ResourceUseSubItem : public BaseComponent {
public:
    void SetItemInfo(const std::shared_ptr<ItemInfoBind>& itemInfo);
    void OnUseClick();
    void OnBuyAndUseClick();

private:
    Engine::Field<IconLoader> icon{this, "icon"};
    Engine::Field<LanguageSwitcher> hasAmountText{this, "hasAmountText"};
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<LanguageSwitcher> dscText{this, "dscText"};
    Engine::Field<Engine::Button> useButton{this, "useButton"};
    Engine::Field<Engine::Button> buyUseButton{this, "buyUseButton"};
    Engine::Field<Engine::Text> priceText{this, "priceText"};
    Engine::FieldList<Engine::Image> qualityIcons{this, "qualityIcons"};  ///< from quality 1 on
    Engine::Field<ResourceUseUI> resourceUseUi{this, "resourceUseUi", Engine::Unset::StaysEmpty};

    std::shared_ptr<ItemInfoBind> _itemInfo;
};
