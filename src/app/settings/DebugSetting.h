#pragma once

#include "engine/template/Field.h"

/// Switches for developers; a part of the static game setting.
class DebugSetting : public Engine::Record {
public:
    /// For as long as the application runs. Players never get them.
    void ShowDeveloperTools() { _hideDebugUI = _hidePMUI = false; }

    /// Whatever is stored: windows and battlefields would load another way.
    bool UseUITemplate() const { return false; }
    bool HideDebugUI() const { return _hideDebugUI; }
    bool HidePMUI() const { return _hidePMUI; }
    bool HideErrorCodeMessage() const { return _hideErrorCodeMessage; }
    /// Seconds between two requests for the server's time.
    float ServerTimeSyncInterval() const { return _serverTimeSyncInterval; }
    bool SimulateSafeArea() const { return _simulateSafeArea; }
    bool ExportBattleLog() const { return _exportBattleLog; }
    bool UseSocialCenter() const { return _useSocialCenter; }
    bool PlayVideo() const { return _playVideo; }
    void SetPlayVideo(bool play) { _playVideo = play; }
    bool UseWebView() const { return _useWebView; }
    bool KingdomUIDebugMode() const { return _kingdomUIDebugMode; }

private:
    Engine::Field<bool> _useUITemplate{this, "_useUITemplate"};
    Engine::Field<bool> _hideDebugUI{this, "_hideDebugUI"};
    Engine::Field<bool> _hidePMUI{this, "_hidePMUI"};
    Engine::Field<bool> _hideErrorCodeMessage{this, "_hideErrorCodeMessage"};
    Engine::Field<float> _serverTimeSyncInterval{this, "_serverTimeSyncInterval"};
    Engine::Field<bool> _simulateSafeArea{this, "_simulateSafeArea"};
    Engine::Field<bool> _exportBattleLog{this, "_exportBattleLog"};
    Engine::Field<bool> _useSocialCenter{this, "_useSocialCenter"};
    Engine::Field<bool> _playVideo{this, "_playVideo"};
    Engine::Field<bool> _useWebView{this, "_useWebView"};
    Engine::Field<bool> _kingdomUIDebugMode{this, "_kingdomUIDebugMode"};
};
