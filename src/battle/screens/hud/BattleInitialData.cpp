/*
 * Connects the developer's switches to the settings of the battles, the profiler, the lines around
 * ships and the asset filters. The battle settings are one shared configuration: OnStart creates
 * it from the toggles, or sets the toggles from it if it exists. The other methods that change it
 * rely on that having happened.
 */
#include "battle/screens/hud/BattleInitialData.h"

#include "app/CommonNames.h"
#include "battle/module/BattleModule.h"
#include "battle/scene/views/ships/ShipClient.h"
#include "core/debug/Profiler.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "resources/loading/FilterManager.h"

ENGINE_COMPONENT(BattleInitialData);

using CAMethod = GameLogic::FieldQuery::CAMethod;
using ModuleConfiguration = GameLogic::BattleModule::ModuleConfiguration;

void BattleInitialData::OnStart() {
    HOTFIX(OnStart);
    auto& shared = ModuleConfiguration::SharedInstance;
    if (shared) {
        serverInstanceToggle->SetOn(shared->serverInstanceMode);
        useAIToggle->SetOn(shared->useAI);
    } else {
        shared = ModuleConfiguration{.serverInstanceMode = serverInstanceToggle->IsOn(), .useAI = useAIToggle->IsOn()};
    }
    // Reads the shared configuration, so it must follow the branch above, which makes sure that
    // there is one.
    ShowCAMode();
    // Filters change only when a toggle does; its state at the start is not applied here.
    for (auto& shown : shownAssets)
        shown->toggle->onValueChanged.Add(this, [this, &shown](bool isOn) { Show(*shown, isOn); });
}

void BattleInitialData::ChangeCAMode() {
    HOTFIX(ChangeCAMode);
    CAMethod& method = ModuleConfiguration::SharedInstance->caMode;
    // Steps through the methods by their numeric value and returns from GridTracking to None.
    method = method == CAMethod::GridTracking ? CAMethod::None : CAMethod(int(method) + 1);
    ShowCAMode();
}

void BattleInitialData::ShowCAMode() {
    HOTFIX(ShowCAMode);
    caModeTextUI->SetText(Core::Format("CA Mode: {0}", ModuleConfiguration::SharedInstance->caMode));
}

void BattleInitialData::ChangeAIMode(bool useAI) {
    HOTFIX(ChangeAIMode, useAI);
    ModuleConfiguration::SharedInstance->useAI = useAI;
    Debug::LogFormat("AI Mode = {0}", useAI);
}

void BattleInitialData::ChangeServerInstanceMode(bool serverInstanceMode) {
    HOTFIX(ChangeServerInstanceMode, serverInstanceMode);
    ModuleConfiguration::SharedInstance->serverInstanceMode = serverInstanceMode;
    Debug::LogFormat("NoClientRender = {0}", serverInstanceMode);
}

void BattleInitialData::EnableProfiler(bool enable) {
    HOTFIX(EnableProfiler, enable);
    if (auto* const profiler = Utility::Log::Profiler::Instance()) profiler->EnableProfiler(enable);
}

void BattleInitialData::OnShipRangeToggleChange(bool show) {
    HOTFIX(OnShipRangeToggleChange, show);
    // A static flag, so one value serves all the ship views.
    ShipClient::ShowRangeFlag = show;
}

void BattleInitialData::OnShipDestToggleChange(bool show) {
    HOTFIX(OnShipDestToggleChange, show);
    ShipClient::ShowDestFlag = show;
}

void BattleInitialData::Show(const ShownAsset& shown, bool isOn) {
    HOTFIX(Show, shown, isOn);
    auto& filters = *FilterManager::Instance();
    // Each list names what is held back, so switching on removes the name and switching off adds
    // it. For example, off with keepsObjects calls AddDisableName, and off without it calls
    // AddFilterName.
    const auto change = shown.keepsObjects ? isOn ? &FilterManager::RemoveDisableName : &FilterManager::AddDisableName
                        : isOn             ? &FilterManager::RemoveFilterName
                                           : &FilterManager::AddFilterName;
    (filters.*change)(shown.asset);
}
