#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/ui/Toggle.h"

class ActivityInfoBind;
class LanguageSwitcher;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

struct NestedActivityTabInfo {
    int index;  ///< of the phase, from 0
    std::shared_ptr<ActivityInfoBind> activity;
};

/// The tab of one phase, with the number of chests that wait there.
class NestedActivityTab : public Engine::Component {
public:
    Engine::Field<Engine::Toggle> toggle{this, "toggle", &NestedActivityTab::OnToggleChanged};
    /// The tab was selected.
    Engine::Callback<void(const std::shared_ptr<ActivityInfoBind>&)> onClicked;

    void Set(const NestedActivityTabInfo& info);
    void Refresh();
    void OnToggleChanged(bool isOn);

private:
    Engine::Field<Engine::Image> icon{this, "icon"};
    Engine::Field<LanguageSwitcher> caption{this, "caption"};
    Engine::Field<Engine::SceneObject> hintGo{this, "hintGo"};
    Engine::Field<Engine::Text> hintNum{this, "hintNum"};

    std::shared_ptr<ActivityInfoBind> _activity;
};
