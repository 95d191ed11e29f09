#pragma once

#include <optional>

#include "core/types/EnumNames.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class MedalLinkUI;
namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class PVEStageSetting;
}

/// A stage that drops the item: with all its stars it can be swept, otherwise the player is led there.
class MedalStageItemUI : public Engine::Component {
public:
    /// Offers stamina.
    Engine::Callback<void()> ShowItemUseOrBuyEvent;

    void Init(MedalLinkUI& mainUI, const TableManager::PVEStageSetting& stageSetting);
    void Refresh(int stamina);
    /// Of its toggle only: the window shows the drops.
    void HideDetail();

    void OnClickRaid();
    /// As often as plays and stamina allow, up to ten times.
    void OnClickRaids();
    void OnClickGoto();
    void OnClickDetail();

private:
    enum class State { FullStar = 0, NotFullStar = 1, Unlock = 2 };

    State ShowStars(int stars);
    void OnSwitchState(State state);
    void RaidStage(int count);
    void SetDetailShown(bool isShown);

    Engine::Field<Engine::Text> StageText{this, "StageText"};
    Engine::FieldList<Engine::Image> Stars{this, "Stars"};
    Engine::Field<Engine::Color> StarEnableColor{this, "StarEnableColor", Engine::Color::White()};
    Engine::Field<Engine::Color> StarDisableColor{this, "StarDisableColor", Engine::Color::White()};
    Engine::Field<Engine::Text> LimitText{this, "LimitText"};
    // The two faces of the toggle that shows the drops.
    Engine::Field<Engine::SceneObject> DetailOnObj{this, "DetailOnObj"};
    Engine::Field<Engine::SceneObject> DetailOffObj{this, "DetailOffObj"};
    BoolInvokeEvent ShowRaidEvent{this, "ShowRaidEvent"};
    // One run, and as many as possible.
    Engine::Field<Engine::Text> RaidCountText{this, "RaidCountText"};
    Engine::Field<Engine::Text> RaidStaminaCostText{this, "RaidStaminaCostText"};
    Engine::Field<Engine::Text> RaidsCountText{this, "RaidsCountText"};
    Engine::Field<Engine::Text> RaidsStaminaCostText{this, "RaidsStaminaCostText"};
    Engine::Field<Engine::SceneObject> GotoButton{this, "GotoButton"};
    Engine::Field<Engine::SceneObject> LockObj{this, "LockObj"};

    Engine::Ref<MedalLinkUI> _mainUI;
    const TableManager::PVEStageSetting* _stageSetting = nullptr;
    int _maxRaidsCount = 1;
    std::optional<int> _canUseLimit;  ///< the plays that are left; none for a stage without a limit
};
