// Single offers of the speed-up window, for templates that show them outside its list.
#pragma once

#include <memory>
#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class LanguageSwitcher;
class ScheduleInfoBind;
class SpeedUpItemUseUI;
namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class StoreSetting;
}

/// Finishes a job for gold, at a price that follows the time.
class SpeedUpFinishItem : public Engine::Component {
public:
    void SetScheduleInfo(const std::shared_ptr<ScheduleInfoBind>& schedule);
    /// Only once it shows a price.
    void OnUseGoldClick();

    void OnFrame() override;

private:
    Engine::Field<SpeedUpItemUseUI> speedUpItemUseUi{this, "speedUpItemUseUi", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> goldAmountText{this, "goldAmountText"};

    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
    int _shownPrice = 0;
};

/// Buys and uses one speed-up of a store. Its icon is loaded when it is seen.
class SpeedUpStoreItem : public Engine::Component {
public:
    void SetItemSetting(const TableManager::StoreSetting& offer);
    void OnBuyAndUseClick();

    void OnEnabled() override;

private:
    void LoadIcon();

    Engine::Field<SpeedUpItemUseUI> speedUpItemUseUi{this, "speedUpItemUseUi", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Image> icon{this, "icon"};
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<LanguageSwitcher> dscText{this, "dscText"};
    Engine::Field<Engine::Text> goldAmount{this, "goldAmount"};
    Engine::FieldList<Engine::SceneObject> qualityIcons{this, "qualityIcons"};  ///< from quality 1 on

    const TableManager::StoreSetting* _offer = nullptr;
    std::string _pendingIconPath;  ///< empty once the icon is there
};
