#pragma once

#include "ui/dialogs/SelectCountUI.h"

namespace Engine {
class Text;
}

/// Asks how many experience items a captain gets, and tells where they take him.
class CaptainMultiExpItemUI : public SelectCountUI {
public:
    /// The captain's level cannot pass the player's. `exp` counts within the level, `addExp` is that of one item.
    void Init(int playerLevel, int level, int exp, int addExp, int maxCount, Engine::Callback<void(int)> onConfirm);
    void SetCount(int count) override;
    void ShowExp(int level, int exp);

private:
    Engine::Field<Engine::Text> ExpInformation{this, "ExpInformation"};

    int _maxLevel = 1, _level = 1, _exp = 0, _addExp = 0;
    // All since level 1.
    int _captainExp = 0, _maxExp = 0;
};
