#pragma once

#include <vector>

#include "ui/windows/UIRootHandler.h"

namespace Engine {
class Image;
}

namespace TableManager {
class PortraitSetting;
}

/// The whole table of portraits as a grid: the older form of the choice, which no button of the game leads to.
class PlayerPortaitUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    /// Does nothing.
    void OnClickConfirm();
    /// Null while the table is empty.
    const TableManager::PortraitSetting* Selected() const;

private:
    Engine::Field<Engine::Image> HeadIcon{this, "HeadIcon"};  ///< the first icon, of which the others are copies

    std::vector<Engine::Ref<Engine::Image>> _iconList;
    std::vector<const TableManager::PortraitSetting*> _portraitList;
    std::size_t _selectIndex = 0;
};
