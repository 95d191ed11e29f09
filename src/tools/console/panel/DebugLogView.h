#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

namespace Engine {
class Text;
}

/// Shows the last lines of the log in a window over the game, which a small button opens.
class DebugLogView : public Engine::Component {
public:
    bool IsLogWindowVisible() const;
    void ShowLogWindow(bool isVisible);
    void ShowPopup(bool isVisible);
    /// Writes all lines to a new file in the data folder.
    void SaveLog();

    void OnFrame() override;

private:
    static constexpr std::size_t MostLines = 200;

    Engine::Field<Engine::SceneObject> logWindow{this, "logWindow"};
    Engine::Field<Engine::SceneObject> popup{this, "popup"};
    Engine::Field<ListScrollRect> lineList{this, "lineList"};
    Engine::Field<Engine::Text> lineTemplate{this, "lineTemplate"};
    RecordRows _lines{lineList};
    float _age = 0;  ///< of what is shown, in seconds
};
