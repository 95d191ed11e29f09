#pragma once

#include <map>
#include <stdexcept>

#include "ships/scene/models/EquipTemplateInfo.h"

struct AvatarModelInfo {
    ModelTemplate BaseBody;
    ModelTemplates RefStaticObj, RefDynamicObj;
};

/// Models by a number of their owner's choice.
class AvatarGroup {
public:
    /// Throws std::invalid_argument when the index is taken.
    void AddAvatar(int index, AvatarModelInfo info) {
        if (!_avatars.emplace(index, std::move(info)).second)
            throw std::invalid_argument("There is a model " + std::to_string(index) + " already");
    }
    /// Null when there is none.
    const AvatarModelInfo* GetAvatar(int index) const {
        const auto found = _avatars.find(index);
        return found == _avatars.end() ? nullptr : &found->second;
    }

private:
    std::map<int, AvatarModelInfo> _avatars;
};
