#pragma once

namespace TableManager {
class PartBaseSetting;
}

/// A ship part as it is to be shown.
struct PartViewInitData {
    const TableManager::PartBaseSetting* setting = nullptr;
    int quality = 0;
    int level = 0;
};
