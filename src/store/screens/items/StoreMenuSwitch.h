#pragma once

#include <string>

#include "engine/template/Field.h"

/// Opens a store of items from any window, as the template says.
class StoreMenuSwitch : public Engine::Component {
public:
    void ShowMenu();

private:
    struct TabSetting : Engine::Record {
        Engine::Field<int> iconResouceId{this, "iconResouceId"};
        Engine::Field<std::string> tabName{this, "tabName"};
        Engine::Field<int> storeNum{this, "storeNum"};
    };
    /// A StoreMenuRequest as templates write it.
    struct MenuSetting : Engine::Record {
        Engine::Field<bool> autoHideTab{this, "autoHideTab"};
        Engine::Field<std::string> title{this, "title"};
        Engine::Field<std::string> hint{this, "hint"};  ///< a text; none when it is empty
        Engine::Field<bool> buyImmediately{this, "buyImmediately"};
        Engine::FieldList<TabSetting> tabs{this, "tabs"};
        Engine::Field<bool> keepAfterBuy{this, "keepAfterBuy"};
    };

    Engine::Field<MenuSetting> _menuSetting{this, "_menuSetting"};
};
