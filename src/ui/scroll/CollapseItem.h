#pragma once

#include "ui/buttons/ButtonScale.h"
#include "ui/scroll/CollapseSection.h"

/// A button in a section that closes when the selection goes elsewhere.
class CollapseItem : public ButtonScale {
public:
    CollapseSection* belongSection() const { return _belongSection; }

    void OnSelect() override;
    void OnDeselect() override;

private:
    Engine::Field<CollapseSection> _belongSection{this, "_belongSection", Engine::Unset::StaysEmpty};
};
