#pragma once

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// How much help has come for a job.
class HelpStateItem : public Engine::Component {
public:
    void SetData(const Wire::GuildHelpSchedule& help);

private:
    Engine::Field<Engine::Text> HelpCountText{this, "HelpCountText"};
    Engine::Field<Engine::Image> HelpCountSlider{this, "HelpCountSlider"};
    Engine::Field<Engine::SceneObject> CompleteIcon{this, "CompleteIcon"};
};
