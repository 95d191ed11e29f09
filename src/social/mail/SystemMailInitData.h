#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/object/Data.h"

class MailGroupInfo;
class MailModel;

/// Opens the mail box, which writes back where the player was in it.
struct SystemMailInitData : Engine::Data {
    explicit SystemMailInitData(::MailModel& model) : MailModel(&model) {}

    ::MailModel* MailModel;
    int ToggleIndex = 0;       ///< the tab
    float ScrollRectRate = 1;  ///< 1 at the top
};

/// Opens one of a list of mails.
struct SystemMailUIInitData : Engine::Data {
    SystemMailUIInitData(int index, std::vector<std::shared_ptr<MailGroupInfo>> list)
        : Index(index), MailGroupList(std::move(list)) {}

    int Index;
    std::vector<std::shared_ptr<MailGroupInfo>> MailGroupList;
};
