#pragma once

#include <optional>

#include "engine/template/Field.h"

class FocusGuiPlugin;
class LanguageSwitcher;
class ProgressBar;

namespace Engine {
class Image;
}
namespace Utility {
class MessageBoxRequest;
}

/// One type of buff: what runs of it, or what it would do. A button leads to the goods that give it.
class CapitalBuffCaption : public Engine::Component {
public:
    void RefreshView(int typeId);

    void OnDetailClick();
    /// Whether a buff may be bought that is used at once. If it would replace another one, it fills in a box that asks.
    static bool CheckBeforeUse(int goodsId, std::optional<Utility::MessageBoxRequest>& box);

private:
    void RefreshView();
    static void ShowWarFever();

    Engine::Field<Engine::Image> _buffIcon{this, "_buffIcon"};
    Engine::Field<LanguageSwitcher> _buffName{this, "_buffName"};
    Engine::Field<LanguageSwitcher> _buffInfo{this, "_buffInfo"};
    Engine::Field<ProgressBar> _progress{this, "_progress"};
    Engine::Field<FocusGuiPlugin> _focusGui{this, "_focusGui"};

    int _buffType = 0;
};
