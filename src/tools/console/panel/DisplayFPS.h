#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/ui/Canvas.h"

namespace Engine {
class Text;
}

/// Writes how long frames take into the upper left corner of the screen, with the facts of the device below it. The
/// template "CommonTemplates/DisplayFPS" has its canvas.
class DisplayFPS : public Engine::Component {
public:
    /// For a toggle; it changes nothing.
    void OnChangeCheckState(bool check);

    void OnStart() override;
    void OnFrame() override;

protected:
    /// Adds the lines below the first one.
    virtual void AppendExtendString(std::string& text) const;

private:
    void Print();

    Engine::Field<Engine::Text> label{this, "label"};
    Engine::Field<Engine::Color> _textColor{this, "_textColor", Engine::Color{0, 0, 0.5f, 1}};
    Engine::Field<float> _printFPSTime{this, "_printFPSTime", 1};  ///< in seconds
    Engine::Field<bool> _ShowDebugInfo{this, "_ShowDebugInfo", true};
    Engine::Field<bool> _onlyShowFPS{this, "_onlyShowFPS"};
    float _deltaTime = 0;         ///< of a frame, smoothed, in seconds
    float _restPrintFpsTime = 0;  ///< until the text is made anew
};
