#include "tools/robots/panel/RobotSettings.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/device/Files.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(RobotSettings);

namespace {

struct RobotPanelSwitch {
    bool leavesWidgets = false;
};

/// Leaves the number as it is, and answers false, when the text is none.
bool ParseInto(const std::string& text, int& number) {
    const std::optional<int> parsed = Core::ParseInteger<int>(text);
    number = parsed.value_or(number);
    return parsed.has_value();
}

bool ParseInto(const std::string& text, float& number) {
    float parsed = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(parsed)) return false;
    number = parsed;
    return true;
}

template <class Value>
void ShowIn(Engine::InputField& input, const Value& value) {
    input.SetText(Core::Format("{0}", value));
}

}  // namespace

bool& RobotSettings::s_dontDoStart() {
    return Engine::Service<RobotPanelSwitch>().leavesWidgets;
}

void RobotSettings::OnStart() {
    if (autoAddShipToggle) autoAddShipToggle->onValueChanged.Add(this, &RobotSettings::OnAutoShipToggleValueChange);
    if (autoAddGoldeToggle) autoAddGoldeToggle->onValueChanged.Add(this, &RobotSettings::OnAutoGoldToggleValueChange);
    RefreshWidgets();
}

// The saved configuration.

void RobotSettings::ToJson() {
    const RobotConfig config{*this,
                             *this,
                             shipProduceTargetID,
                             shipCheckValue,
                             shipAutoAddID,
                             shipAutoAddCount,
                             goldCheckValue,
                             goldAutoAddValue,
                             autoWriteLog,
                             logFilePrefix};
    auto json = nlohmann::ordered_json::parse(config.ToJson());
    json["usedConfig"] = nlohmann::ordered_json::parse(usedConfig.ToJson());
    json["chatRate"] = chatRate.Get();
    json["chatInterval"] = chatInterval.Get();
    Engine::ReplaceFile(std::filesystem::absolute("Config.txt"), json.dump(2));
}

void RobotSettings::ImportData(std::string_view text) {
    usedConfig = RobotConfig::FromJson(text);
    ImportData(usedConfig);
}

void RobotSettings::ImportData(const RobotConfig& config) {
    RobotLoginSetting::operator=(config);
    RobotSwitches::operator=(config);
    RefreshWidgets();
}

// The widgets.

void RobotSettings::RefreshWidgets() {
    if (s_dontDoStart() || !ipInput) return;
    ShowIn(*ipInput, ip);
    ShowIn(*portInput, port);
    ShowIn(*intervalInput, intervalCreateTime);
    ShowIn(*preIntervalCount, perInterval);
    ShowIn(*countInput, totalCount);
    ShowIn(*accountInput, startAccount);
    ShowIn(*jumpInput, jumpIndex);
    autoAddShipToggle->SetOn(_autoAddShip);
    if (!ReadShipInputs()) return;
    autoAddGoldeToggle->SetOn(_autoAddGold);
    if (!ReadGoldInputs()) return;
#define ROBOT_HIDDEN_SWITCH(key, Property)
#define ROBOT_SWITCH(key, Property, toggle) toggle->SetOn(key);
#include "tools/robots/core/RobotSwitches.def"
    ShowIn(*guildNameInput, joinTargetGuild);
    ShowIn(*chatIntervalInput, chatInterval.Get());
    OnChatRateSliderChange(std::clamp(chatRate.Get(), 0.0f, 1.0f));
    chatRateInput->SetValue(chatRate);
    ShowIn(*shipProduceTargetInput, shipProduceTargetID);
}

const RobotLoginSetting& RobotSettings::GetLoginSetting() {
    const auto read = [](const Input& input, auto& number) {
        if (!ParseInto(input->GetText(), number))
            throw std::invalid_argument(Core::Format("{0} holds no number: {1}", input.Name(), input->GetText()));
    };
    ip = ipInput->GetText();
    port = portInput->GetText();
    read(intervalInput, intervalCreateTime);
    read(preIntervalCount, perInterval);
    read(countInput, totalCount);
    read(accountInput, startAccount);
    read(jumpInput, jumpIndex);
    return *this;
}

bool RobotSettings::ReadShipInputs() {
    return ParseInto(shipCheckValueInput->GetText(), shipCheckValue) &&
           ParseInto(shipAutoAddIDInput->GetText(), shipAutoAddID) &&
           ParseInto(shipAutoAddCountInput->GetText(), shipAutoAddCount);
}

bool RobotSettings::ReadGoldInputs() {
    return ParseInto(goldCheckValueInput->GetText(), goldCheckValue) &&
           ParseInto(goldAutoAddValueInput->GetText(), goldAutoAddValue);
}

void RobotSettings::OnAutoShipToggleValueChange(bool isOn) {
    if (isOn) ReadShipInputs();
}

void RobotSettings::OnAutoGoldToggleValueChange(bool isOn) {
    if (isOn) ReadGoldInputs();
}

void RobotSettings::OnAddShipInputEdit() {
    ReadShipInputs();
}

void RobotSettings::OnAutoGoldInputEdit() {
    ReadGoldInputs();
}

void RobotSettings::OnShipProduceTargetChange(std::string text) {
    if (ParseInto(text, shipProduceTargetID)) return;
    shipProduceTargetID = 0;
    shipProduceTargetInput->SetText("0");
}

void RobotSettings::OnChatRateSliderChange(float rate) {
    chatRate = rate;
    chatRateShow->SetText(Core::Format("{0:0.##}", rate));
}

void RobotSettings::OnChatIntervalChange(std::string text) {
    ParseInto(text, chatInterval.Get());
}

void RobotSettings::OnGuildTargetNameChange(std::string text) {
    joinTargetGuild = std::move(text);
}

void RobotSettings::OnPmClick() {
    sendPMCMD.Raise(pmCMDInput->GetText());
}
