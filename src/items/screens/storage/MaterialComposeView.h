#pragma once

#include <array>
#include <cstdint>

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class CommonToggleView;
class ItemSettingView;
namespace TableManager {
class ManufactureMaterialSetting;
}

/// A panel with the five qualities of a part material. Between each two stands a slot, whose button composes all that
/// it can of the lower one, or decomposes all of the higher one. The owner sends the requests, and calls RefreshContent
/// when items have changed. The kit's part is `MaterialCompose`.
class MaterialComposeView : public BaseComponent {
public:
    enum class ViewType { Compose = 0, Decompose = 1 };

    static constexpr auto COMPOSE_ALL_STRING_KEY = "{UI_Factory_AllFuse_40}";
    static constexpr auto DECOMPOSE_ALL_STRING_KEY = "{UI_Factory_AllDivide_43}";

    Engine::Callback<void(int itemId, int times)> onComposeClick, onDeomposeClick;

    /// With the material that a job needs. One that belongs to no group is logged and not shown.
    void InitView(const TableManager::ManufactureMaterialSetting& material);
    void Show();
    /// Forgets the material, but not the type of view.
    void Hide();
    void RefreshContent();
    /// A ViewType.
    void ChangeViewType(int type);
    void OnClick(int slot);

private:
    static constexpr std::size_t QualityCount = 5, SlotCount = QualityCount - 1;

    struct Slot {
        int itemId = 0;  ///< of what it takes
        int times = 0;   ///< how often the player can afford it
    };

    bool IsComposing() const { return _nowViewType == ViewType::Compose; }
    void SwitchItem(std::size_t slot);
    /// False while the last request is too recent.
    bool WaitRequestTime();

    Engine::Field<CommonToggleView> typeToggle{this, "typeToggle"};
    IntInvokeEvent typeSwitch{this, "typeSwitch"};
    InvokeEventList<int> enoughSwitch{this, "enoughSwitch"};  ///< by slot: 1 when it can be done
    StringInvokeEvent doButtonStringDisplay{this, "doButtonStringDisplay"};
    InvokeEventList<std::string> ownAmountDisplays{this, "ownAmountDisplays"};  ///< by quality
    StringInvokeEvent parameterValueDisplays{this, "parameterValueDisplays"};   ///< how many one action takes
    Engine::Field<ItemSettingView> itemDisplay{this, "itemDisplay"};
    // By quality: it is the one that is needed.
    InvokeEventList<bool> composeTarget{this, "composeTarget"};
    InvokeEventList<bool> decomposeTarget{this, "decomposeTarget"};
    // By slot.
    InvokeEventList<> composeVFX{this, "composeVFX"};
    InvokeEventList<> decomposeVFX{this, "decomposeVFX"};
    BoolInvokeEvent needShowDecomposeHint{this, "needShowDecomposeHint"};  ///< only decomposing would do
    Engine::Field<float> _waitDelayTime{this, "_waitDelayTime"};           ///< seconds between two requests

    ViewType _nowViewType = ViewType::Compose;
    int _nowSelectedItemID = 0, _nowSelectedItemNeedAmount = 0;
    std::array<int, QualityCount> _groupItems{};
    int parameterValue = 1;  ///< so many of one quality make one of the next
    std::array<Slot, SlotCount> _slots;
    std::int32_t _scheduleId = -1;  ///< of the wait between two requests
};
