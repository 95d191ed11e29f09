#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;

namespace Engine {
class Text;
}

/// A list of lines, the newest on top. Whoever adds many at once says so before and after:
///
///     messages->BeginBulkMessage();
///     for (const std::string& line : lines) messages->AddRawMessage(line);
///     messages->EndBulkMessage();
class PmMsgFiller : public Engine::Component, public IContentFiller {
public:
    /// With the time of the device in front.
    void AddMessage(const std::string& message);
    void AddRawMessage(const std::string& message);
    void AddRawRangeMessage(std::span<const std::string> messages);
    void Clear();
    void BeginBulkMessage() { isBulkMessage = true; }
    void EndBulkMessage();
    /// Makes the list anew and shows its newest line.
    void UpdateScrollRect();

    void OnStart() override;
    int GetItemCount() override { return int(_msgData.size()); }
    int GetItemType(int) override { return 0; }
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

private:
    void UpdateUnlessBulk();

    Engine::Field<ListScrollRect> listRect{this, "listRect"};
    Engine::Field<Engine::Text> textTemplate{this, "textTemplate"};
    std::vector<std::string> _msgData;  ///< oldest first
    bool isBulkMessage = false;
};
