#pragma once

#include <cstdint>

#include "engine/ui/Button.h"

/// A button that goes on clicking while it is held, faster from stage to stage, and shrinks while it is pressed.
class ContinuesButton : public Engine::Button {
public:
    struct TriggerSpaceInfo : Engine::Record {
        Engine::Field<float> upperBound{this, "upperBound"};  ///< until it was held for so many seconds
        Engine::Field<float> delayTime{this, "delayTime"};    ///< seconds from click to click; 0 for every frame
        Engine::Field<std::int32_t> addtionCount{this, "addtionCount"};  ///< clicks at a time
    };
    /// Without stages it clicks once, as any button. The last one lasts until the button is let go.
    Engine::FieldList<TriggerSpaceInfo> spaceData{this, "spaceData"};

    void OnFrame() override;

protected:
    void ShowState(State state, Pace pace) override;

private:
    void Repeat(float seconds);

    std::size_t _serialIdx = 0;  ///< of the stage
    float _timer = 0;            ///< since the last clicks
    float _waitTimer = 0;        ///< how long it was held when it last clicked
};
