#pragma once

#include <memory>
#include <vector>

#include "captains/CaptainInitData.h"
#include "engine/object/Callback.h"
#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class PartInfoBind;
class PartInfoView;
namespace Engine {
class RectTransform;
}

/// The factory's list of parts.
class PartListView : public Engine::Component {
public:
    using Part = std::shared_ptr<PartInfoBind>;

    EFactoryType nowType = EFactoryType::CraftOrUpgrade;
    std::vector<Part> input;
    /// Takes the part's id.
    Engine::Callback<void(int id)> onItemClick;

    /// Shows the input as it is now.
    void Refresh();
    void GoToTop();
    /// Scrolls to a part of the list; does nothing, and answers false, for any other one.
    bool MoveToItem(int partId);

private:
    Engine::Field<Engine::RectTransform> content{this, "content"};
    Engine::Field<PartInfoView> itemTemplate{this, "itemTemplate"};

    RecordRows _rows;
};
