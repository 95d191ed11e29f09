#pragma once

#include <memory>

class PartInfoBind;

/// What the equipment screens hand to the button of a slot.
struct BasePartModel {
    std::shared_ptr<PartInfoBind> selfData;
};
