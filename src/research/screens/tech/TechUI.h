#pragma once

#include "ui/windows/UIRootHandler.h"

class TechGroupUI;

/// The entrance to research: leads on to the tree of a group.
class TechUI : public Utility::UI::UIRootHandler {
public:
    void ShowGroupTree(int groupId);

    void OnShow() override;

private:
    Engine::Field<TechGroupUI> GroupUI{this, "GroupUI"};
};
