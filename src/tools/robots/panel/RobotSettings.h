#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tools/robots/core/RobotConfig.h"
#include "ui/binding/InvokeEvents.h"

/// The settings panel of the robots. They all read it in each turn, so a change counts at once; the values of the login
/// count from the next batch on. Without widgets it is a plain set of values.
class RobotSettings : public Engine::Component, public RobotLoginSetting, public RobotSwitches {
public:
    /// While it is set, the widgets are left as they are.
    static bool& s_dontDoStart();

    RobotConfig usedConfig;  ///< imported last
    bool autoWriteLog = true;
    std::string logFilePrefix;
    int shipProduceTargetID = 0;  ///< 0 for any
    /// A robot with fewer ships than the first gets so many of this kind.
    int shipCheckValue = 0, shipAutoAddID = 0, shipAutoAddCount = 0;
    int goldCheckValue = 0, goldAutoAddValue = 0;
    Engine::Field<float> chatRate{this, "chatRate"};          ///< the share of the alliance's channel, from 0 to 1
    Engine::Field<float> chatInterval{this, "chatInterval"};  ///< in seconds

    /// Carries the command that was typed.
    StringInvokeEvent sendPMCMD{this, "sendPMCMD"};

    /// Writes "Config.txt" in the working folder.
    void ToJson();
    /// Takes the values of the login and the switches; a switch that the text lacks is off. Throws
    /// std::invalid_argument for a text that is no configuration.
    void ImportData(std::string_view text);
    void ImportData(const RobotConfig& config);
    /// Ends without a word at an input that holds no number.
    void RefreshWidgets();
    /// Reads the seven inputs. Throws std::invalid_argument, which names the one that holds no number.
    const RobotLoginSetting& GetLoginSetting();

    void OnStart() override;

private:
    using Input = Engine::Field<Engine::InputField>;

    void OnAutoShipToggleValueChange(bool isOn);
    void OnAutoGoldToggleValueChange(bool isOn);
    void OnAddShipInputEdit();
    void OnAutoGoldInputEdit();
    void OnShipProduceTargetChange(std::string text);
    void OnChatRateSliderChange(float rate);
    void OnChatIntervalChange(std::string text);
    void OnGuildTargetNameChange(std::string text);
    void OnPmClick();
    // False at the first input that holds no number; those before it are taken.
    bool ReadShipInputs();
    bool ReadGoldInputs();

    Input pmCMDInput{this, "pmCMDInput"};
    Engine::Field<Engine::Button> sendButton{this, "sendButton", &RobotSettings::OnPmClick};
    Engine::Field<Engine::Button> saveButton{this, "saveButton", &RobotSettings::ToJson};
    Input ipInput{this, "ipInput"};
    Input portInput{this, "portInput"};
    Input intervalInput{this, "intervalInput"};
    Input preIntervalCount{this, "preIntervalCount"};
    Input countInput{this, "countInput"};
    Input accountInput{this, "accountInput"};
    Input jumpInput{this, "jumpInput"};
    Input shipCheckValueInput{this, "shipCheckValueInput", &RobotSettings::OnAddShipInputEdit};
    Input shipAutoAddIDInput{this, "shipAutoAddIDInput", &RobotSettings::OnAddShipInputEdit};
    Input shipAutoAddCountInput{this, "shipAutoAddCountInput", &RobotSettings::OnAddShipInputEdit};
    Input goldCheckValueInput{this, "goldCheckValueInput", &RobotSettings::OnAutoGoldInputEdit};
    Input goldAutoAddValueInput{this, "goldAutoAddValueInput", &RobotSettings::OnAutoGoldInputEdit};
    Input guildNameInput{this, "guildNameInput", &RobotSettings::OnGuildTargetNameChange};
    Input shipProduceTargetInput{this, "shipProduceTargetInput", &RobotSettings::OnShipProduceTargetChange};
    Input chatIntervalInput{this, "chatIntervalInput", &RobotSettings::OnChatIntervalChange};
    Engine::Field<Engine::Slider> chatRateInput{this, "chatRateInput", &RobotSettings::OnChatRateSliderChange};
    Engine::Field<Engine::Text> chatRateShow{this, "chatRateShow"};
#define ROBOT_HIDDEN_SWITCH(key, Property)
#define ROBOT_SWITCH(key, Property, toggle)             \
    Engine::Field<Engine::Toggle> toggle{this, #toggle, \
                                         static_cast<void (RobotSettings::*)(bool)>(&RobotSettings::Set##Property)};
#include "tools/robots/core/RobotSwitches.def"
};
