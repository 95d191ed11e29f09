#pragma once

#include "engine/object/Component.h"

namespace TableManager {
class PartBaseSetting;
}

struct PartViewInitData {
    const TableManager::PartBaseSetting* setting = nullptr;
    int quality = 0;
    int level = 0;
};

/// Shows a ship part. It has no looks yet and only knows which part it is.
class PartSettingView : public Engine::Component {
public:
    void InitView(const PartViewInitData& data) { _part = data; }
    const PartViewInitData& Part() const { return _part; }

private:
    PartViewInitData _part;
};
