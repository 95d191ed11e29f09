#pragma once

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class UITextHandler;
class WarFeverItem;

/// Explains the war fever, and how long it lasts for players of each level.
class WarFeverDetailUI : public Utility::UI::UIRootHandler {
public:
    void OnStart() override;

private:
    Engine::Field<UITextHandler> _ability{this, "_ability"};
    Engine::Field<UITextHandler> _warFeverIntro{this, "_warFeverIntro"};
    Engine::Field<ListScrollRect> _listScroll{this, "_listScroll"};
    Engine::Field<WarFeverItem> _warFeverItem{this, "_warFeverItem"};

    RecordRows _feverData{_listScroll};
};
