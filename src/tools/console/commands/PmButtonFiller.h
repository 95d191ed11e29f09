#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/IContentFiller.h"

class IndexRecordButton;
class ListScrollRect;
class PmCmdUi;

/// Base of the console's lists of buttons, each of which puts a text into the command line.
class PmButtonFiller : public Engine::Component, public IContentFiller {
public:
    int GetItemType(int) override { return 0; }
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

    virtual void OnListBtnClick(int index) = 0;

protected:
    virtual std::string TextOf(int index) const = 0;

    Engine::Field<ListScrollRect> listRect{this, "listRect"};
    Engine::Field<IndexRecordButton> btnTemplate{this, "btnTemplate"};
    Engine::Field<PmCmdUi> pmCmdUi{this, "pmCmdUi"};
};
