#pragma once

#include "ui/scroll/ScrollRectListener.h"

class NewbieQuestContainer;

/// For the arrow that leads down the list of quests. It stays away once the reward of one was taken.
class NewbieContainerArrowListener : public ScrollRectListener {
protected:
    bool CheckSendIsNotBottom(bool isBottom) override;

private:
    Engine::Field<NewbieQuestContainer> containter{this, "containter"};
};
