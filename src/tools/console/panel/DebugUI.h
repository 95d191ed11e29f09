#pragma once

#include <string>

#include "core/text/CacheStringBuilder.h"
#include "ui/windows/UIRootHandler.h"

class EventDataChecksumUpdate;
class EventDebugModeRequest;
class EventUIOpenRequest;
class UITextHandler;

namespace Engine {
class Text;
}

/// The developers' panel: tells what runs where, and holds the pages of all other tools. It is loaded hidden.
class DebugUI : public Utility::UI::UIRootHandler {
public:
    DebugUI();

    /// Counts towards showing or hiding the panel, which takes more than 4.
    void TriggerHideCheck(int value);
    void RefreshVersion();

    /// What the panel lies on, apart from the window's own canvas.
    Engine::Canvas* RootCanvas() const { return rootCanvas; }

    void OnCreated() override;
    void OnStart() override;
    void OnShow() override;
    void OnFrame() override;

private:
    void CheckHideTrigger();
    void RefreshResolution();

    void OnLanguageInit();
    void OnDataChecksumUpdate(const EventDataChecksumUpdate& event);
    void OnDebugModeRequest(const EventDebugModeRequest& event);
    void OnReceivedOpenRequest(const EventUIOpenRequest& event);

    Engine::Field<Engine::Text> orvidField{this, "orvidField"};
    Engine::Field<Engine::Text> gameidField{this, "gameidField"};
    Engine::Field<UITextHandler> fpsText{this, "fpsText"};
    Engine::Field<Engine::Text> resolutionText{this, "resolutionText"};
    Engine::Field<Engine::Text> versionField{this, "versionField"};
    Engine::Field<Engine::Text> dataMD5Check{this, "dataMD5Check"};
    Engine::Field<Engine::Canvas> rootCanvas{this, "rootCanvas"};

    // Since the figures were brought up to date.
    int _updateFrameCount = 0;
    float _updateInterval = 0;  ///< in seconds
    int _hideModeTriggerCount = 0;
    std::string _resolution;                              ///< as it was last shown
    ORVUtility::CacheStringBuilder<float> _fpsTextCache;  ///< by the milliseconds of a frame
};
