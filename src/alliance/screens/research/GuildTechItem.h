#pragma once

#include <memory>

#include "alliance/research/GuildTechInfoCollection.h"
#include "core/types/EnumNames.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class FiniteStateChanger;
class GuildTechEvent;
class LanguageSwitcher;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

using GuildTechInfoBindInvokeEvent = Engine::Event<std::shared_ptr<GuildTechInfoBind>>;

/// One research in the list. It follows its level and energy by itself, but neither the buildings nor the priority.
class GuildTechItem : public BaseComponent {
public:
    /// The names of its looks. They are half without the building that powers the research.
    NESTED_NAMED_ENUM(GuildTechState, Normal = 0, Half, LevelMax, LevelMaxHalf);

    void Refresh(const std::shared_ptr<GuildTechInfoBind>& techInfo);
    void OnClick();

    void OnCreated() override;

private:
    void OnTechEvent(const GuildTechEvent& event);
    void RefreshEnergyProgress();
    void RefreshDebugInfo(bool pre, bool now);

    Engine::Field<Engine::Image> _icon{this, "_icon"};
    Engine::Field<Engine::Image> _fillAmount{this, "_fillAmount"};
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};
    Engine::Field<Engine::SceneObject> _progressBar{this, "_progressBar"};
    Engine::Field<Engine::Text> _energy{this, "_energy"};
    Engine::Field<LanguageSwitcher> _techName{this, "_techName"};
    GuildTechInfoBindInvokeEvent _onClicked{this, "_onClicked"};
    BoolInvokeEvent _isMajorTech{this, "_isMajorTech"};  ///< whether the research has priority

    std::shared_ptr<GuildTechInfoBind> _techInfo;
    std::shared_ptr<CommonUtility::EventSystem::IPropertyListener> _listener;
};
